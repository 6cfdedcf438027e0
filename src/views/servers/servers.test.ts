import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it } from 'vitest'
import { soldMachines } from '#fake-provider/records/servers'
import { openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, sent, tellProvider } from '#tests/provider'

const dialog = async (text: string | RegExp) => within(await screen.findByRole('dialog')).findByText(text)
const type = async (label: string, text: string) => userEvent.type(await screen.findByLabelText(label), text)
const choose = async (label: string, option: string) =>
  userEvent.selectOptions(await screen.findByLabelText(label), option)

describe('order', () => {
  const fillIn = async (hostname: string) => {
    await type('Server Hostname', hostname)
    await type('Root Password', 'Halvex#2026')
    await userEvent.click(screen.getByRole('checkbox'))
  }

  it('allows only drives that fit, updates the price with every choice, and opens the cart', async () => {
    tellProvider('texts')
    const router = await openScreen('/servers/order')
    await userEvent.click(await screen.findByRole('link', { name: /EPYC 7443P/ }))
    const total = () => screen.getByRole('status', { name: '' }).textContent
    await screen.findByText('Selected Drives (1)')

    await choose('Select Drives', '4 TB HDD – $10.00')
    await press('Add Drive')
    await press('Add Drive')
    expect(screen.getByRole('button', { name: 'Add Drive' })).toHaveProperty('disabled', true)
    await userEvent.click(screen.getAllByRole('button', { name: 'Remove Drive: 4 TB HDD' })[0]!)
    await choose('Select Memory', '256 GB – $90.00')
    // 199 + 12 + 10 + 90, minus 5%.
    expect(total()).toBe('$295.45')

    await userEvent.click(screen.getByRole('checkbox'))
    await press('Place My Order')
    await screen.findAllByText(/One period is required/)
    // The first invalid field has the focus: on a phone it is far above the button.
    expect(document.activeElement).toBe(screen.getByLabelText('Server Hostname'))
    expect(sent('POST /servers/order')).toEqual([])

    await type('Server Hostname', 'metal.example')
    await press('Generate')
    const password = screen.getByLabelText<HTMLInputElement>('Root Password').value
    await press('Place My Order')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('POST /servers/order')).toEqual([
      {
        cpu: '15',
        hd: [2, 1],
        rootpass: password,
        servername: 'metal.example',
        comment: '',
        tos: true,
        // Unchanged options are sent back as they came.
        ...{ memory: 4, bandwidth: '1', ips: '1', os: '1', cp: '1', raid: '1' },
      },
    ])
  })

  it('lets the provider check the drives if the bays are unknown, and keeps the form after a refusal', async () => {
    const router = await openScreen('/servers/order?cpu=18')
    await choose('Select Drives', '4 TB HDD – $10.00')
    await press('Add Drive')
    await fillIn('metal.example')
    await press('Place My Order')
    await dialog('These drives do not fit into the server.')
    await press('OK')
    await press('Remove Drive: 4 TB HDD')
    // The price has changed, so the terms have to be accepted again.
    expect(screen.getByRole('button', { name: 'Place My Order' })).toHaveProperty('disabled', true)
    await userEvent.click(screen.getByRole('checkbox'))
    await press('Place My Order')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('POST /servers/order')).toMatchObject([{ hd: [2, 1] }, { cpu: 18, hd: [2] }])
  })

  it('sends the ids of the parts and all other preselected values, but no part without a price', async () => {
    changeAnswer('/servers/order', ({ config_li, form_values, ...options }) => ({
      ...options,
      config_li: {
        ...(config_li as object),
        os_li: {
          debian: { name: 'Debian 12', monthly_price: null },
          windows: { name: 'Windows Server', monthly_price: 30 },
        },
        raid_li: { 0: { name: 'No RAID', monthly_price: 0 }, 1: { name: 'RAID 1', monthly_price: 0 } },
      },
      form_values: { ...(form_values as object), os: 'debian', kvm: 'ip', note: null },
    }))
    await openScreen('/servers/order?cpu=12')
    // The preselected operating system has no price.
    await screen.findByText(/There is no price for Debian 12 at present/)
    expect(screen.queryByRole('button', { name: 'Place My Order' })).toBeNull()
    await choose('Select Operating System', 'Windows Server – $30.00')
    await choose('Select Raid', 'No RAID – $0.00')
    expect(screen.getByLabelText('Select Raid')).toHaveProperty('value', '0')
    await fillIn('metal.example')
    await press('Place My Order')
    await waitFor(() =>
      expect(sent('POST /servers/order')).toMatchObject([
        { cpu: 12, hd: [2], os: 'windows', raid: 0, kvm: 'ip', note: null },
      ]),
    )
  })

  it('hides the parts of the previous processor if another one fails to load', async () => {
    const router = await openScreen('/servers/order?cpu=15')
    await screen.findByRole('heading', { name: /EPYC/ })
    tellProvider('fail', '/servers/order')
    await router.push('/servers/order?cpu=12')
    await screen.findByRole('alert')
    expect(screen.queryByLabelText('Select Memory')).toBeNull()
    tellProvider('normal')
    await press('Try again')
    await screen.findByRole('heading', { name: /Xeon/ })
  })

  it.each([
    ['a=17', '$99.00', { region: '1', assetId: 17 }],
    ['c=WINTER', '$69.00', { region: 2, coupon: 'WINTER', assetId: null }],
    ['a=17&c=WINTER', '$69.00', { region: 2, coupon: 'WINTER', assetId: 17 }],
  ])('orders a pre-built server (%s) for %s and opens the payment page', async (query, price, expected) => {
    tellProvider('texts')
    const router = await openScreen(`/servers/order/buy_now_server?${query}`)
    await screen.findAllByText(price)
    // The coupon is limited to one region.
    expect(screen.getByLabelText('Server Region')).toHaveProperty('disabled', 'coupon' in expected)
    await choose('Select IPs', '5 addresses – $10.00')
    await fillIn('ready.example')
    await type('Comments', 'Rack 7')
    await press('Place My Order')
    await waitFor(() =>
      expect(router.currentRoute.value.path).toMatch(/^\/order_needs_payment\/SERVICEservers\d+$/),
    )
    const details = { hostname: 'ready.example', rootPassword: 'Halvex#2026', comments: 'Rack 7' }
    expect(sent(`POST /servers/order/buy_now_server?${query}`)).toEqual([
      { ...details, ...expected, cp: '1', ips: '2', os: '1', bandwidth: '1' },
    ])
  })

  it('orders the pre-built server in the URL, even after navigating back', async () => {
    const router = await openScreen('/servers/order/buy_now_server?a=17')
    await screen.findAllByText('$99.00')
    await router.push('/servers/order/buy_now_server?a=21')
    await screen.findAllByText('$229.00')
    expect(screen.queryByText('$99.00')).toBeNull()
    router.back()
    await screen.findAllByText('$99.00')
    await fillIn('ready.example')
    await press('Place My Order')
    await waitFor(() =>
      expect(sent('POST /servers/order/buy_now_server?a=17')).toMatchObject([{ assetId: 17 }]),
    )
  })

  it('does not order a pre-built server with an option that has no price, and ignores the region 0', async () => {
    changeAnswer('/buy_now_server', ({ os, c, a, ...offer }) => ({
      ...offer,
      os: (os as object[]).map((one, place) => ({ ...one, ...(!place && { price: null }) })),
      // The price of the coupon applies instead.
      a: { ...(a as object), price: null },
      c: { ...(c as object), server_region_id: '0' },
    }))
    await openScreen('/servers/order/buy_now_server?a=17&c=WINTER')
    await screen.findByText(/There is no price for Debian 12 at present/)
    expect(screen.queryByRole('button', { name: 'Place My Order' })).toBeNull()
    await choose('Select Operating System', 'Windows Server 2022 – $30.00')
    await screen.findAllByText('$99.00')
    await fillIn('ready.example')
    await press('Place My Order')
    await waitFor(() =>
      expect(sent('POST /servers/order/buy_now_server?a=17&c=WINTER')).toMatchObject([{ os: 2, region: 1 }]),
    )
  })

  it('opens the configurator if a pre-built server is unreadable, instead of calling it sold out', async () => {
    tellProvider('nulls', '/buy_now_server')
    const router = await openScreen('/servers/order/buy_now_server?a=17')
    await screen.findByText(/could not answer/)
    expect(screen.queryByText('Currently sold out!')).toBeNull()
    await press('OK')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/servers/order'))
  })

  it('reports that a pre-built server has just been sold, and links to the configurator', async () => {
    const session = signInAs('kim')
    const router = await openScreen('/servers/order/buy_now_server?a=17', { as: null })
    await fillIn('ready.example')
    soldMachines(session).add(17)
    await press('Place My Order')
    await dialog('This server has just been sold.')
    await press('OK')
    expect(screen.getByLabelText('Server Hostname')).toHaveProperty('value', 'ready.example')

    await router.push('/servers/order')
    await router.push('/servers/order/buy_now_server?a=17')
    await screen.findByText('Currently sold out!')
    screen.getByRole('link', { name: 'Customize Order' })
  })
})

describe('server page', () => {
  it('switches the server off only after a confirmation', async () => {
    await openScreen('/servers/4003')
    await choose('Power', 'Off')
    const actions = within(screen.getByLabelText('Power')).getAllByRole<HTMLOptionElement>('option')
    expect(actions.map(({ text, value }) => [text, value])).toEqual(
      expect.arrayContaining([
        ['Soft Reboot', 'soft'],
        ['Cycle', 'cycle'],
      ]),
    )
    await press('Continue')
    await press('Cancel')
    expect(sent('POST /servers/4003/power')).toEqual([])
    await press('Continue')
    await press('Yes')
    await dialog('switched off')
    expect(sent('POST /servers/4003/power')).toEqual([{ action: 'off' }])
  })

  it('opens IPMI access for an IP address, and does not report a refusal as a success', async () => {
    await openScreen('/servers/4003/ipmi_live')
    const field = await screen.findByLabelText('Your IP Address')
    expect(screen.getByLabelText('Server IPMI')).toHaveProperty('value', '10.99.0.12')
    await userEvent.clear(field)
    await userEvent.type(field, 'nowhere')
    await press('Email IPMI Credentials')
    await dialog('Got error nowhere is no IP address.')
    await press('OK')
    await userEvent.clear(field)
    await userEvent.type(field, '198.51.100.7')
    // This text describes the initial state, and must not appear as a success.
    expect(screen.queryByText('No lease is open.')).toBeNull()
    await press('Submit')
    await screen.findByText('198.51.100.99')
  })

  it('shows the graphs of the chosen port, or of the first one, without exposing the session id', async () => {
    tellProvider('page', '/image_proxy')
    await openScreen('/servers/4003/bandwidth_graph?port=1%2F0%2F4')
    await waitFor(() => expect(screen.getAllByRole('alert')).toHaveLength(5))
    tellProvider('normal')
    for (const again of screen.getAllByRole('button', { name: 'Try again' })) await userEvent.click(again)
    await waitFor(() => expect(screen.getAllByRole('img', { name: 'Bandwidth Graph' })).toHaveLength(5))
    const pictures = screen.getAllByRole<HTMLImageElement>('img', { name: 'Bandwidth Graph' })
    expect(pictures.map(({ src }) => /Port 1%2F0%2F4, \d+ days/.exec(atob(src.split(',')[1]!))?.[0])).toEqual(
      [1, 7, 31, 365, 900].map(days => `Port 1%2F0%2F4, ${days} days`),
    )
    expect(document.body.innerHTML).not.toContain('session-')

    await openScreen('/servers/4003/bandwidth_graph')
    await screen.findByText('Ethernet 1/3')
    // An image that is still loading when the test ends would make the next test fail.
    await waitFor(() => expect(screen.getAllByRole('img', { name: 'Bandwidth Graph' })).toHaveLength(5))
  })
})
