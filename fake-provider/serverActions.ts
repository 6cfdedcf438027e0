import { valueOf } from '@/core/services/list/serviceRows'
import { isAddress, isHostName, isStrong } from './checks'
import { originOf, refuse, textOf, type Endpoints, type Session } from './provider'
import { reverseDns } from './reverseDns'
import { clientLink, fieldName, type ServiceCall, type ServiceRecords } from './services'

interface Backup {
  service: string
  type: string
  name: string
  size: string
  date: string
}

interface KeptBackup {
  shown: Backup
  /** Old backups are listed only if the request has the parameter `all`. */
  isOld?: boolean
  /** When the backup is complete, in milliseconds. It isn't listed before that. */
  readyAt?: number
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

/** The links that all VPS and rapid-deploy servers have. */
export const serverLinks = links.map(([link, label, icon]) => clientLink(link, label, icon))

const checkLogin = ({ customer }: Session, password: unknown) => {
  if (password !== customer.password) refuse('The login password is wrong.')
}
const checkNew = (password: unknown) => {
  if (!isStrong(textOf(password))) refuse('This password is too weak.', { as: 'errors' })
}

const backupTime = 30_000
const backup = (service: string, name: string, date: string): Backup => ({
  service,
  type: 'full',
  name,
  size: '12.4 GB',
  date,
})

const waves = (count: number, label: (index: number) => string, drift: number) =>
  Array.from({ length: count }, (_, index): [string, number] => [
    label(index),
    Math.round((Math.sin((index + drift) / 3) + 1.2) * 40_000_000),
  ])

/** Counts the calls, so that the traffic figures change a little each time. */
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

const zones = ['America/New_York', 'Europe/Berlin', 'Asia/Tokyo', 'UTC']

/** Endpoints for the actions that VPS and rapid-deploy servers have in common. */
export function serverActions<Row extends object>(
  services: ServiceRecords<Row>,
): Endpoints<ServiceCall<Row>> {
  const read = (service: Row, name: string) => textOf(valueOf(service, fieldName(services, name)))
  const change = (service: Row, name: string, value: unknown) =>
    Object.assign(service, { [fieldName(services, name)]: value })

  const kept = new WeakMap<Row, KeptBackup[]>()
  function backupsOf(service: Row) {
    const host = read(service, 'hostname')
    const backups = kept.get(service) ?? [
      { shown: backup(host, `${host} nightly #2.tar.gz`, '2026-12-20') },
      { shown: backup(host, `${host}-2026-12-13.tar.gz`, '2026-12-13'), isOld: true },
    ]
    kept.set(service, backups)
    return backups
  }
  const isReady = ({ readyAt = 0 }: KeptBackup) => readyAt <= Date.now()
  const findBackup = (service: Row, name: unknown) =>
    backupsOf(service).find(one => one.shown.name === name && isReady(one)) ??
    refuse('There is no such backup.', { status: 404 })

  const power =
    (status: string, text: string) =>
    ({ session, service }: ServiceCall<Row>) => {
      change(service, 'server_status', status)
      return { text, queueId: session.provider.nextId() }
    }

  return {
    'GET /start': power('running', 'Your server is <b>starting</b>.'),
    'GET /stop': power('stopped', 'Your server is <b>stopping</b>.'),
    'GET /restart': power('running', 'Your server is <b>restarting</b>.'),
    'GET /eject_cd': ({ session }) => ({
      text: 'The CD is being ejected.',
      queueId: session.provider.nextId(),
    }),

    'GET /backups': ({ service, query }) =>
      backupsOf(service)
        .filter(one => isReady(one) && (query.all || !one.isOld))
        .map(({ shown }) => shown),
    'GET /backup': ({ session, service }) => {
      const backups = backupsOf(service)
      if (!backups.every(isReady)) refuse('A backup of this server is running already.', { status: 200 })
      const host = read(service, 'hostname')
      const date = new Date().toISOString().slice(0, 10)
      const name = `${host}-${session.provider.nextId()}.tar.gz`
      backups.unshift({ shown: backup(host, name, date), readyAt: Date.now() + backupTime })
      return { message: 'The backup has begun.' }
    },
    'DELETE /backups/:name': ({ service, params }) => {
      const backups = backupsOf(service)
      backups.splice(backups.indexOf(findBackup(service, params.name)), 1)
      return { text: 'The backup has been deleted.' }
    },
    'GET /backups/:name/download': call => {
      findBackup(call.service, call.params.name)
      return { location: `${originOf(call)}/provider/backup.txt` }
    },
    'POST /restore': ({ session, service, body }) => {
      checkLogin(session, body.password)
      findBackup(service, body.backup)
      return { message: 'The backup is being restored.' }
    },

    'POST /change_hostname': ({ service, body }) => {
      const name = textOf(body.hostname)
      if (!isHostName(name)) refuse('This is no full host name.', { as: 'numberedErrors' })
      change(service, 'hostname', name)
      return { message: `Your server is now called <b>${name}</b>.` }
    },
    'POST /change_root_password': ({ body }) => {
      checkNew(body.password)
      return { message: 'The root password has been changed.' }
    },
    'POST /change_webuzo_password': ({ session, body }) => {
      checkLogin(session, body.login_password)
      checkNew(body.password)
      return { message: 'The Webuzo password has been changed.' }
    },
    'GET /change_timezone': () => zones,
    'POST /change_timezone': ({ body }) => {
      const zone = textOf(body.timezone)
      if (!zones.includes(zone)) refuse('There is no such time zone.')
      return { text: `, the time zone is now ${zone}.` }
    },
    'POST /insert_cd': ({ body }) => {
      if (!textOf(body.url).startsWith('https://'))
        refuse('Please enter an https address.', { as: 'messages' })
      return { message: 'The CD is being inserted.' }
    },
    'POST /reset_password': () => ({ message: 'The new password has been sent to you.' }),
    'GET /reinstall_os': ({ service }) => {
      const os = read(service, 'os')
      return { current: systems.get(os) ?? os, templates }
    },
    'POST /reinstall_os': ({ session, service, body }) => {
      checkLogin(session, body.login_password)
      checkNew(body.password)
      const os = textOf(body.template)
      if (!systems.has(os)) refuse('There is no such operating system.', { as: 'errors' })
      change(service, 'os', os)
      return { message: 'The operating system is being reinstalled.' }
    },

    ...reverseDns<Row>(service => ({
      [read(service, 'ip')]: read(service, 'hostname'),
      [`2001:db8::${read(service, 'id')}`]: '',
    })),
    'GET /traffic_usage': traffic,
    'POST /setup_vnc': ({ body }) => {
      const ip = textOf(body.ip)
      if (!isAddress(ip)) refuse('Please enter an IP address.', { as: 'text' })
      return { text: `, ${ip} has access now.` }
    },
    'GET /vnc': call => ({
      console: `${originOf(call)}/provider?console=1`,
      tutorial: `${originOf(call)}/provider?tutorial=1`,
    }),
  }
}
