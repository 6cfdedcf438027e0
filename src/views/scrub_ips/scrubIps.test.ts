import userEvent from '@testing-library/user-event'
import { screen, within } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, sent } from '#tests/provider'

const card = async (title: string) => {
  const heading = await screen.findByRole('heading', { name: title })
  return within(heading.closest('section')!)
}
const dialogs = () => screen.findAllByRole('dialog')

it('creates a filter, keeps the dialog open when one is refused, and asks before deleting one', async () => {
  await openScreen('/scrub_ips/13002')
  const filters = await card('Filters')
  await userEvent.click(filters.getByRole('button', { name: /Create New/ }))
  await press('Create')
  await screen.findByRole('alert')
  expect(sent('POST /scrub_ips/13002/create_filter')).toEqual([])

  await userEvent.selectOptions(screen.getByLabelText('Filter Type'), 'Web server')
  await press('Create')
  await screen.findByText('The filter has been created.')
  await press('OK')
  await filters.findByText('Web server')
  expect(sent('POST /scrub_ips/13002/create_filter')).toEqual([{ filter_type: '1', port: '80' }])

  await userEvent.click(filters.getByRole('button', { name: /Create New/ }))
  await userEvent.selectOptions(screen.getByLabelText('Filter Type'), 'Web server')
  await press('Create')
  await screen.findByText('Error! This filter is there already.')
  await press('OK')
  expect(await dialogs()).toHaveLength(1)
  expect(screen.getByLabelText('Filter Type')).toHaveProperty('value', '1')
  await press('Close')

  await userEvent.click(filters.getByRole('button', { name: /^Delete: Drops malformed DNS/ }))
  await press('Cancel')
  expect(sent('POST /scrub_ips/13002/delete_filter')).toEqual([])
  await userEvent.click(filters.getByRole('button', { name: /^Delete: Drops malformed DNS/ }))
  await press('Yes')
  await screen.findByText('The rule has been deleted.')
  await press('OK')
  expect(sent('POST /scrub_ips/13002/delete_filter')).toEqual([{ filter_type: 'dns', port: 53 }])
  expect(filters.queryByText('Drops malformed DNS')).toBeNull()
})

it('shows rules with unknown actions, and sends their identifiers back unchanged', async () => {
  changeAnswer('/scrub_ips/13002', ({ billingDetails, ...details }) => ({
    ...details,
    billingDetails: { ...(billingDetails as object), service_cost_info: '7.5' },
    filterRules: [{ filter: 'Game server', destination_ip: null, dest: '8000-9000', filter_name: 7 }],
    firewallRules: [
      { id: 'r-1', protocol: 'tcp', source_ip: '198.51.100.1', xdp_action: 'Throttle' },
      { id: null, protocol: 'udp', source_ip: '198.51.100.2', xdp_action: 'BLOCK' },
    ],
    filterTypes: { web: { name: 'Web server', value: 'http' }, game: { name: null, value: 'Games' } },
  }))
  await openScreen('/scrub_ips/13002')
  await screen.findByText(/^\$7\.50$/)
  const rules = await card('Firewall Rules')
  rules.getByText('Throttle')
  rules.getByText('Block')
  expect(rules.getByText('198.51.100.1').closest('td')?.dataset.label).toBe('Source IP')
  await userEvent.click(rules.getByRole('button', { name: /^Delete/ }))
  await screen.findByText('TCP, 198.51.100.1, Throttle')
  await press('Yes')
  await press('OK')
  expect(sent('POST /scrub_ips/13002/delete_rule')).toEqual([{ id: 'r-1' }])

  const filters = await card('Filters')
  await userEvent.click(filters.getByRole('button', { name: /^Delete/ }))
  await press('Yes')
  await press('OK')
  expect(sent('POST /scrub_ips/13002/delete_filter')).toEqual([{ filter_type: 7, port: '8000-9000' }])

  await userEvent.click(filters.getByRole('button', { name: /Create New/ }))
  await userEvent.selectOptions(screen.getByLabelText('Filter Type'), 'Games')
  await press('Create')
  expect(sent('POST /scrub_ips/13002/create_filter')).toEqual([{ filter_type: 'game', port: '80' }])
})

it.each([
  [
    'Firewall Rules',
    'rule',
    { 'Source IP': '198.51.100.9', 'Source Port': '99999' },
    /99999 is no port/,
    { 'Source Port': '443' },
    { protocol: 'tcp', destination_port: '80', source_ip: '198.51.100.9', source_port: '443' },
  ],
  [
    'Geo Firewall Rules',
    'geo_rule',
    { ASN: '64500', 'Port No': '99999' },
    /99999 is no port/,
    { 'Port No': '80' },
    { destination_port: '80', source_country: '', source_asn: '64500' },
  ],
])(
  'adds a rule under "%s", and keeps the entries when the provider refuses it',
  async (title, action, first, refusal, next, body) => {
    await openScreen('/scrub_ips/13002')
    const rules = await card(title)
    await userEvent.click(rules.getByRole('button', { name: /Create New/ }))
    const type = async (fields: object) => {
      for (const [label, text] of Object.entries(fields) as [string, string][]) {
        const field = screen.getByLabelText(label)
        await userEvent.clear(field)
        await userEvent.type(field, text)
      }
    }
    // Without a source, the rule could apply to everyone.
    await press('Create')
    expect(sent(`POST /scrub_ips/13002/create_${action}`)).toEqual([])
    await type(first)
    await press('Create')
    await screen.findByText(refusal)
    await press('OK')
    await type(next)
    await press('Create')
    await screen.findByText('The rule has been created.')
    expect(sent(`POST /scrub_ips/13002/create_${action}`).at(-1)).toEqual({
      ...body,
      destination_ip: '203.0.113.80',
      xdp_action: 'block',
    })
  },
)

it('sends no ports for an ICMP rule', async () => {
  await openScreen('/scrub_ips/13002')
  const rules = await card('Firewall Rules')
  await userEvent.click(rules.getByRole('button', { name: /Create New/ }))
  await userEvent.type(screen.getByLabelText('Source Port'), '443')
  await userEvent.selectOptions(screen.getByLabelText('Protocol'), 'ICMP')
  await userEvent.type(screen.getByLabelText('Source IP'), '198.51.100.9')
  await press('Create')
  await screen.findByText('The rule has been created.')
  expect(sent('POST /scrub_ips/13002/create_rule')).toEqual([
    { protocol: 'icmp', source_ip: '198.51.100.9', destination_ip: '203.0.113.80', xdp_action: 'block' },
  ])
})
