import { refuse, textOf, type Call, type Endpoints, type Session } from './provider'
import { clientLink, serviceOf, type ServiceRecords, type ServiceRow } from './services'

export interface Backup {
  service: string
  type: string
  name: string
  size: string
  date: string
}

const templates = {
  ubuntu: { 'ubuntu-24.04': 'Ubuntu 24.04', 'ubuntu-22.04': 'Ubuntu 22.04' },
  debian: { 'debian-12': 'Debian 12' },
  windows: { 'windows-2022': 'Windows Server 2022' },
}
const systems = new Map(Object.values(templates).flatMap(versions => Object.entries(versions)))

const links: [link: string, label: string, icon: string][] = [
  ['start', 'Start', 'fas fa-play'],
  ['stop', 'Stop', 'fas fa-stop'],
  ['restart', 'Restart', 'fas fa-rotate-right'],
  ['eject_cd', 'Eject CD', 'fas fa-eject'],
  ['backup', 'Take Backup', 'fas fa-box-archive'],
  ['backups', 'Backups', 'fas fa-boxes-stacked'],
  ['restore', 'Restore', 'fas fa-clock-rotate-left'],
  ['change_hostname', 'Change Hostname', 'fas fa-pen'],
  ['change_root_password', 'Root Password', 'fas fa-key'],
  ['change_webuzo_password', 'Webuzo Password', 'fas fa-key'],
  ['change_timezone', 'Time Zone', 'fas fa-clock'],
  ['insert_cd', 'Insert CD', 'fas fa-compact-disc'],
  ['reset_password', 'Reset Password', 'fas fa-unlock'],
  ['reinstall_os', 'Reinstall OS', 'fas fa-rotate'],
  ['reverse_dns', 'Reverse DNS', 'fas fa-globe'],
  ['traffic_usage', 'Traffic Usage', 'fas fa-gauge'],
  ['setup_vnc', 'Set Up VNC', 'fas fa-display'],
  ['vnc', 'VNC', 'fas fa-desktop'],
]

/** The links that every virtual and rapid-deploy server has. */
export const serverLinks = links.map(([link, label, icon]) => clientLink(link, label, icon))

const checkLogin = ({ customer }: Session, password: unknown) => {
  if (password !== customer.password) refuse('The login password is wrong.')
}
const checkNew = (password: unknown) => {
  if (textOf(password).length < 8) refuse('This password is too weak.')
}

/** Backups and other things that a server keeps beside its row. */
const states = new WeakMap<
  ServiceRow,
  { backups: Backup[]; names: Record<string, string>; isBusy: boolean }
>()

function stateOf(row: ServiceRow, field: (name: string) => string) {
  const name = textOf(row[field('hostname')])
  const known = states.get(row) ?? {
    backups: [
      { service: name, type: 'full', name: `${name} nightly.tar.gz`, size: '12.4 GB', date: '2026-12-20' },
      { service: name, type: 'full', name: `${name}-2026-12-13.tar.gz`, size: '12.1 GB', date: '2026-12-13' },
    ],
    names: { [textOf(row[field('ip')])]: name, '2001:db8::12': '' },
    isBusy: false,
  }
  states.set(row, known)
  return known
}

const waves = (count: number, label: (index: number) => string, drift: number) =>
  Array.from({ length: count }, (_, index): [string, number] => [
    label(index),
    Math.round((Math.sin((index + drift) / 3) + 1.2) * 40_000_000),
  ])

/** Traffic that moves a little from call to call. */
let calls = 0
function traffic() {
  const drift = ++calls
  const amounts = (scale: number) => ({ in: scale * 1024 ** 3 + drift * 1024, out: (scale / 2) * 1024 ** 3 })
  const hour = (index: number) => `${String(index).padStart(2, '0')}:00`
  return {
    data: [
      { name: 'Incoming', data: waves(24, hour, drift) },
      { name: 'Outgoing', data: waves(24, hour, drift + 5) },
    ],
    history: {
      hour: { data: waves(48, index => hour(index % 24), drift) },
      day: { data: waves(30, index => `Dec ${index + 1}`, drift) },
    },
    totals: { day: amounts(2), month: amounts(48), year: amounts(520), all: amounts(900) },
    usage: {
      current: { in: 125_000 + drift, out: 48_000 },
      average: { in: { value: 98_000 }, out: { value: 31_000 } },
      peak: { in: 9_800_000, out: 4_100_000 },
    },
  }
}

/** The actions that virtual and rapid-deploy servers share, carried out on their own records. */
export function serverActions(services: ServiceRecords): Endpoints {
  const { path, table } = services
  const field = (name: string) => `${table.prefix}_${name}`
  const server = ({ session, params }: Call) => serviceOf(services, session, params.id)
  const state = (call: Call) => stateOf(server(call), field)

  const power = (status: string, text: string) => (call: Call) => {
    server(call)[field('server_status')] = status
    return { text, queueId: call.session.provider.nextId() }
  }

  const endpoints: Endpoints = {
    'GET start': power('running', 'Your server is <b>starting</b>.'),
    'GET stop': power('stopped', 'Your server is <b>stopping</b>.'),
    'GET restart': power('running', 'Your server is <b>restarting</b>.'),
    'GET eject_cd': () => ({ text: 'The CD is being ejected.', queueId: 1 }),

    'GET backups': call => state(call).backups,
    'GET backup': call => {
      const known = state(call)
      if (known.isBusy) refuse('A backup of this server is running already.')
      known.isBusy = true
      const name = textOf(server(call)[field('hostname')])
      known.backups.unshift({
        service: name,
        type: 'full',
        name: `${name}-new.tar.gz`,
        size: '…',
        date: 'today',
      })
      return { message: 'The backup has begun.' }
    },
    'DELETE backups/:name': call => {
      const { backups } = state(call)
      const position = backups.findIndex(({ name }) => name === call.params.name)
      if (position < 0) refuse('There is no such backup.', { status: 404 })
      backups.splice(position, 1)
      return { text: 'The backup has been deleted.' }
    },
    'GET backups/:name/download': ({ context }) => ({
      location: `${new URL(context.req.url).origin}/provider/backup.txt`,
    }),
    'POST restore': call => {
      checkLogin(call.session, call.body.password)
      if (!state(call).backups.some(({ name }) => name === call.body.backup))
        refuse('There is no such backup.')
      return { message: 'The backup is being restored.' }
    },

    'POST change_hostname': call => {
      const name = textOf(call.body.hostname)
      if (!/^[a-z0-9-]+(\.[a-z0-9-]+)+$/i.test(name)) refuse('This is no full host name.')
      server(call)[field('hostname')] = name
      return { message: `Your server is now called <b>${name}</b>.` }
    },
    'POST change_root_password': ({ body }) => {
      checkNew(body.password)
      return { message: 'The root password has been changed.' }
    },
    'POST change_webuzo_password': ({ session, body }) => {
      checkLogin(session, body.login_password)
      checkNew(body.password)
      return { message: 'The Webuzo password has been changed.' }
    },
    'GET change_timezone': () => ['America/New_York', 'Europe/Berlin', 'Asia/Tokyo', 'UTC'],
    'POST change_timezone': ({ body }) => ({ text: `, the time zone is now ${textOf(body.timezone)}.` }),
    'POST insert_cd': ({ body }) => {
      if (!textOf(body.url).startsWith('https://')) refuse('Please enter an https address.')
      return { message: 'The CD is being inserted.' }
    },
    'POST reset_password': () => ({ message: 'The new password has been sent to you.' }),
    'GET reinstall_os': call => {
      const os = textOf(server(call)[field('os')])
      return { current: systems.get(os) ?? os, templates }
    },
    'POST reinstall_os': call => {
      checkLogin(call.session, call.body.login_password)
      checkNew(call.body.password)
      if (!systems.has(textOf(call.body.template))) refuse('There is no such operating system.')
      server(call)[field('os')] = call.body.template
      return { message: 'The operating system is being reinstalled.' }
    },

    'GET reverse_dns': call => ({ ips: state(call).names }),
    'POST reverse_dns': call => {
      Object.assign(state(call).names, call.body.ips)
      return { text: ', the names have been saved.' }
    },
    'GET traffic_usage': traffic,
    'POST setup_vnc': ({ body }) => {
      if (!textOf(body.ip)) refuse('Please enter an IP address.')
      return { text: `, ${textOf(body.ip)} has access now.` }
    },
    'GET vnc': ({ context }) => {
      const { origin } = new URL(context.req.url)
      return { console: `${origin}/provider?console=1`, tutorial: `${origin}/provider?tutorial=1` }
    },
  }
  return Object.fromEntries(
    Object.entries(endpoints).map(([pattern, endpoint]) => {
      const [method, action] = pattern.split(' ')
      return [`${method} /${path}/:id/${action}`, endpoint]
    }),
  )
}
