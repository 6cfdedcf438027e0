import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { Chart } from 'chart.js'
import { describe, expect, it, vi } from 'vitest'
import { readAs } from '@/core/api/readAs'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, sent, tellProvider } from '#tests/provider'
import { chartsOf, formatTraffic, trafficRecord, type Metric } from './trafficRecord'

const type = async (label: string | RegExp, text: string) =>
  userEvent.type(await screen.findByLabelText(label), text)
const dialog = async (text: string | RegExp) => within(await screen.findByRole('dialog')).findByText(text)

describe.each([
  { server: 'a virtual server', path: '/vps/12' },
  { server: 'a rapid-deploy server', path: '/qs/61' },
])('the screens of $server', ({ path }) => {
  it('rename the server, and keep the input after a refusal', async () => {
    await openScreen(`${path}/change_hostname`)
    await type('New Hostname', 'web')
    await press('Update Hostname')
    await dialog('Got error This is no full host name.')
    await press('OK')
    await type('New Hostname', '.new.example')
    await press('Update Hostname')
    await dialog(/now called/)
    expect(sent(`POST ${path}/change_hostname`).at(-1)).toEqual({ hostname: 'web.new.example' })
    await press('OK')
    await waitFor(() =>
      expect(screen.getByLabelText('Existing Hostname')).toHaveProperty('value', 'web.new.example'),
    )
  })

  it('change the root password only when both inputs match', async () => {
    await openScreen(`${path}/change_root_password`)
    await type(/New Password/, 'Halvex#2027')
    await type(/Confirm Password/, 'Halvex#2028')
    await press('Change Password')
    await dialog(/do not match/)
    await press('OK')
    await type(/Confirm Password/, '{Backspace}7')
    await press('Change Password')
    await dialog(/has been changed/)
    expect(sent(`POST ${path}/change_root_password`)).toEqual([{ password: 'Halvex#2027' }])
  })

  it('list the backups, and delete one after a confirmation', async () => {
    const router = await openScreen(`${path}/backups`)
    const [first] = await screen.findAllByRole('link', { name: 'Delete' })
    expect(first?.getAttribute('href')).toMatch(/\/backups\/.*%20nightly%20%232.tar.gz\/delete$/)
    screen.getByText(/2026-12-13/)
    await userEvent.click(first!)
    await press('Cancel')
    await waitFor(() => expect(router.currentRoute.value.path).toBe(`${path}/backups`))
    await userEvent.click((await screen.findAllByRole('link', { name: 'Delete' }))[0]!)
    await dialog(/nightly/)
    expect(requests.some(({ method }) => method === 'DELETE')).toBe(false)
    await press('Delete')
    await waitFor(() => expect(screen.queryByText(/nightly/)).toBeNull())
    await waitFor(() => expect(router.currentRoute.value.path).toBe(`${path}/backups`))
  })

  it('request the selected backup for a download', async () => {
    changeAnswer('/download', () => ({}))
    await openScreen(`${path}/backups`)
    await userEvent.click((await screen.findAllByRole('link', { name: 'Download' }))[1]!)
    await dialog(/named no address for this backup/)
    const { address } = requests.find(request => request.address.endsWith('/download'))!
    expect(address).toMatch(/-2026-12-13\.tar\.gz\/download$/)
  })

  it('restore the selected backup with the login password', async () => {
    await openScreen(`${path}/restore`)
    const button = await screen.findByRole('button', { name: 'Continue' })
    await userEvent.click(screen.getByRole('checkbox'))
    expect(button).toHaveProperty('disabled', true)
    await waitFor(() => expect(screen.getAllByRole('option')).toHaveLength(3))
    await userEvent.selectOptions(
      screen.getByLabelText('Restore This Backup'),
      screen.getAllByRole('option')[1]!,
    )
    await type(/login password/, 'Halvex#2026')
    await userEvent.click(button)
    await dialog('The backup is being restored.')
    expect(sent(`POST ${path}/restore`)).toEqual([
      { backup: expect.stringContaining('nightly') as string, password: 'Halvex#2026' },
    ])
  })
})

it.each([
  'backups',
  'change_hostname',
  'change_root_password',
  'change_timezone',
  'reset_password',
  'setup_vnc',
  'vnc',
])('%s does not call a rapid-deploy server a VPS', async link => {
  await openScreen(`/qs/61/${link}`)
  await screen.findByRole('link', { name: 'Back' })
  expect(screen.getByRole('main').textContent).not.toMatch(/VPS/)
})

it.each([
  ['refuses them', 'refuse'],
  ['has none', 'null'],
] as const)('reports console links that fail to load, but not if the provider %s', async (_, behaviour) => {
  tellProvider('fail', '/vnc')
  await openScreen('/vps/12/vnc')
  await screen.findByRole('alert')
  tellProvider(behaviour, '/vnc')
  await press('Try again')
  await waitFor(() => expect(screen.queryByRole('alert')).toBeNull())
})

it('the remote console redirects to the sign-in page when the session has expired', async () => {
  const router = await openScreen('/vps/12')
  await screen.findByRole('heading', { level: 1, name: /VPS 12/ })
  provider.sessions.clear()
  await router.push('/vps/12/vnc')
  await waitFor(() => expect(router.currentRoute.value.path).toBe('/login'))
})

describe('a form', () => {
  const password = 'Halvex#2027'
  const repeated = { 'New Password': password, 'Confirm Password': password }

  it.each<{ action: string; typed?: object; chosen?: string[]; button: string; body: object }>([
    {
      action: 'change_webuzo_password',
      typed: { ...repeated, 'Portal Login Password': 'Halvex#2026' },
      button: 'Change Password',
      body: { password, login_password: 'Halvex#2026' },
    },
    {
      action: 'change_timezone',
      chosen: ['Europe/Berlin'],
      button: 'Change Zone',
      body: { timezone: 'Europe/Berlin' },
    },
    {
      action: 'insert_cd',
      chosen: ['https://mirror.halvex.example/systemrescuecd/systemrescue-7.01-amd64.iso'],
      button: 'Continue',
      body: { url: 'https://mirror.halvex.example/systemrescuecd/systemrescue-7.01-amd64.iso' },
    },
    { action: 'reset_password', button: 'Reset Password', body: { password: '' } },
    {
      action: 'reinstall_os',
      typed: { ...repeated, 'Login Password': 'Halvex#2026' },
      chosen: ['Ubuntu', 'Ubuntu 22.04'],
      button: 'Confirm Reinstall',
      body: { template: 'ubuntu-22.04', password, login_password: 'Halvex#2026' },
    },
  ])('sends the fields that $action needs', async ({ action, typed = {}, chosen = [], button, body }) => {
    await openScreen(`/vps/12/${action}`)
    await screen.findByRole('button', { name: button })
    for (const [label, text] of Object.entries(typed)) await type(label, String(text))
    for (const option of chosen) {
      const { parentElement } = await screen.findByRole('option', { name: option })
      await userEvent.selectOptions(parentElement!, option)
    }
    for (const box of screen.queryAllByRole('checkbox')) await userEvent.click(box)
    await press(button)
    await screen.findByRole('dialog')
    expect(sent(`POST /vps/12/${action}`)).toEqual([body])
    if (!['reinstall_os', 'reset_password', 'change_timezone'].includes(action)) return
    // Another click must not reinstall the server again, cut its power or restart it.
    await press('OK')
    await waitFor(() => expect(screen.getByRole('button', { name: button })).toHaveProperty('disabled', true))
    // The focus stays in the form, although the disabled button can't have it.
    await waitFor(() => expect(document.activeElement?.closest('form')).not.toBeNull())
  })

  it.each(['reinstall_os', 'restore'])('%s must be confirmed again if no response arrives', async action => {
    await openScreen(`/vps/12/${action}`)
    const box = await screen.findByRole('checkbox')
    for (const select of screen.getAllByRole('combobox').filter(one => one instanceof HTMLSelectElement)) {
      await waitFor(() => expect(select.querySelectorAll('option').length).toBeGreaterThan(1))
      await userEvent.selectOptions(select, select.querySelectorAll('option')[1]!)
    }
    for (const input of document.querySelectorAll('input[type=password]'))
      await userEvent.type(input, password)
    await userEvent.click(box)
    const button = screen.getByRole('button', { name: /^(Confirm Reinstall|Continue)$/ })
    tellProvider('lost', `/${action}`)
    await userEvent.click(button)
    await dialog(/look at the service before you try again/)
    expect(sent(`POST /vps/12/${action}`)).toHaveLength(1)
    await press('OK')
    // If the customer closes the dialog with Enter, pressing it twice must not send the form again. The input stays.
    expect(button).toHaveProperty('disabled', true)
    expect(document.querySelector('input[type=password]')).toHaveProperty('value', password)
  })

  it('does not reinstall a server when the passwords do not match', async () => {
    await openScreen('/vps/12/reinstall_os')
    await userEvent.selectOptions(await screen.findByLabelText('OS Distribution'), 'Debian')
    for (const [label, text] of Object.entries({ ...repeated, 'Login Password': 'Halvex#2026' }))
      await type(label, text)
    await type('Confirm Password', 'x')
    await userEvent.click(screen.getByRole('checkbox'))
    await press('Confirm Reinstall')
    await dialog(/do not match/)
    expect(sent('POST /vps/12/reinstall_os')).toEqual([])
  })

  it('shows an error when another backup is still running', async () => {
    await openScreen('/qs/61/backup')
    await userEvent.click(await screen.findByRole('checkbox'))
    await press('Continue')
    await dialog('The backup has begun.')
    await press('OK')
    await userEvent.click(await screen.findByRole('checkbox'))
    await press('Continue')
    await dialog('Got error A backup of this server is running already.')
  })

  it('reloads the server when no response arrives', async () => {
    await openScreen('/qs/61/change_hostname')
    await type('New Hostname', 'late.example')
    tellProvider('lost', '/change_hostname')
    await press('Update Hostname')
    await dialog(/look at the service before you try again/)
    await press('OK')
    await waitFor(() =>
      expect(screen.getByLabelText('Existing Hostname')).toHaveProperty('value', 'late.example'),
    )
  })
})

describe('reverse DNS', () => {
  it('can not be sent until the host names are loaded, and then sends all of them', async () => {
    tellProvider('fail', '/reverse_dns')
    await openScreen('/vps/12/reverse_dns')
    await screen.findByText(/could not answer/)
    expect(screen.queryByRole('button', { name: 'Update Reverse DNS' })).toBeNull()
    tellProvider('normal')
    await press('Try again')
    await type('2001:db8::12', 'six.example')
    await press('Update Reverse DNS')
    await dialog('Success, the names have been saved.')
    expect(sent('POST /vps/12/reverse_dns')).toEqual([
      { ips: { '203.0.113.12': 'web1.sample.example', '2001:db8::12': 'six.example' } },
    ])
  })

  it('keeps every address, even without a host name', async () => {
    const ips = { '203.0.113.12': null, '203.0.113.13': false, '2001:db8::12': 'six.example' }
    changeAnswer('/reverse_dns', answer => ('ips' in answer ? { ips } : answer))
    await openScreen('/vps/12/reverse_dns')
    await press('Update Reverse DNS')
    expect(sent('POST /vps/12/reverse_dns')).toEqual([
      { ips: { '203.0.113.12': '', '203.0.113.13': '', '2001:db8::12': 'six.example' } },
    ])
  })
})

describe('traffic', () => {
  it.each<[number | undefined, Metric, boolean, string]>([
    [undefined, 'bits', false, '–'],
    [0, 'bits', false, '0.00 Bits'],
    [2 * 1024 ** 3, 'bits', false, '16.00 GBits'],
    [2 * 1024 ** 3, 'bytes', false, '2.00 GBytes'],
    [1024 ** 2, 'bytes', false, '1024.00 KBytes'],
    [1536, 'bits', true, '12.00 KBits/s'],
    [500, 'bits', true, '4000.00 Bits/s'],
  ])('formats %s bytes in %s (rate: %s) as %s', (value, metric, isRate, text) =>
    expect(formatTraffic(value, metric, isRate)).toBe(text),
  )

  it('draws no charts for an incomplete record', () => {
    const record = { data: [{ name: 'Incoming' }, { name: 'Outgoing' }], history: { hour: { data: [] } } }
    expect(chartsOf(readAs(trafficRecord, record), key => key)).toEqual([])
  })

  it('is reloaded every five minutes while the screen is open, without leaking charts', async () => {
    const asked = () => requests.filter(({ address }) => address.startsWith('/vps/12/traffic_usage')).length
    const alive = () => Object.values(Chart.instances)
    // `vi.waitFor` polls with real timers, even while the test uses fake ones.
    const patiently = (check: () => void) => vi.waitFor(check, 30_000)

    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
    const router = await openScreen('/vps/12/traffic_usage')
    await patiently(() => expect(alive()).toHaveLength(3))
    screen.getByRole('row', { name: 'Today 16.00 GBits 8192.00 MBits' })
    await userEvent.click(screen.getByLabelText('bytes'))
    await patiently(() => expect(asked()).toBe(2))
    for (let tick = 0; tick < 12; tick++) {
      await vi.advanceTimersByTimeAsync(5 * 60 * 1000)
      await patiently(() => expect(asked()).toBe(3 + tick))
    }
    await patiently(() => expect(alive()).toHaveLength(3))
    await router.push('/home')
    await patiently(() => expect(alive()).toHaveLength(0))
    await vi.advanceTimersByTimeAsync(60 * 60 * 1000)
    expect(asked()).toBe(14)
    vi.useRealTimers()
  })
})

describe('the console', () => {
  it.each(['/vps/12', '/qs/61'])('shows no port for %s if the server has none', async path => {
    changeAnswer(path, ({ serviceInfo, ...answer }) => ({
      ...answer,
      serviceInfo: { ...(serviceInfo as object), vps_vnc_port: null, qs_vnc_port: null },
    }))
    await openScreen(`${path}/setup_vnc`)
    expect((await screen.findByLabelText<HTMLInputElement>('VNC IP:Port')).value).toMatch(/\d:$/)
  })

  it('grants access to an IP address', async () => {
    await openScreen('/qs/61/setup_vnc')
    expect(await screen.findByLabelText('VNC IP:Port')).toHaveProperty('value', '198.51.100.61:5961')
    await userEvent.clear(screen.getByLabelText('IP to Grant VNC Access'))
    await type('IP to Grant VNC Access', '192.0.2.9')
    await press('Grant Access')
    await dialog('Success, 192.0.2.9 has access now.')
  })
})
