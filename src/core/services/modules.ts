import type { MessageKey } from '@/core/messages/translator'
import type texts from '@/locales/en/common.json'

/** The fields that customers know a service by, without their prefix. Each has its label in `common.labels`. */
export const knownNames = [
  'hostname',
  'ip',
  'username',
  'key',
] as const satisfies (keyof typeof texts.labels)[]

/** All that the portal needs to know of a kind of service to name, list and find it. */
interface ServiceModule {
  /** The key of its name, in the menu and wherever several are meant; a single one is `portal.kinds.<module>`. */
  name: MessageKey
  icon: string
  /** Its records' fields begin with it: `vps_hostname`. */
  prefix: string
  /** What the dashboard and the standard list name a service by. */
  listedBy: (typeof knownNames)[number]
  /** The fields that name it elsewhere, the first one before all, without their prefix. */
  titles: string[]
  /** Its segment in addresses, where that is another word. */
  modulePath?: string
  isInMenu: boolean
  isOrdered: boolean
}

const kind = (
  name: MessageKey,
  icon: string,
  prefix: string,
  listedBy: ServiceModule['listedBy'],
  titles: string[],
  more: Partial<ServiceModule> = {},
): ServiceModule => ({ name, icon, prefix, listedBy, titles, isInMenu: true, isOrdered: true, ...more })

/** The kinds of service, in the order of the menu and the dashboard. */
export const serviceModules: Record<string, ServiceModule | undefined> = {
  domains: kind('common.menu.domains', 'fas fa-globe', 'domain', 'hostname', ['hostname']),
  vps: kind('common.menu.vps', 'fas fa-cloud-meatball', 'vps', 'hostname', ['hostname', 'ip', 'vzid']),
  backups: kind('common.menu.storage', 'fas fa-warehouse', 'backup', 'username', ['username', 'ip']),
  mail: kind('common.menu.mail', 'fas fa-envelope-open-text', 'mail', 'username', ['username', 'ip']),
  licenses: kind('common.menu.licenses', 'fas fa-id-card', 'license', 'hostname', ['ip', 'key', 'hostname']),
  webhosting: kind(
    'common.menu.webhosting',
    'far fa-window-maximize',
    'website',
    'hostname',
    ['hostname', 'username', 'ip'],
    { modulePath: 'websites' },
  ),
  floating_ips: kind('common.menu.floatingIps', 'fas fa-cloud-meatball', 'floating_ip', 'username', [
    'ip',
    'target_ip',
  ]),
  scrub_ips: kind('common.menu.scrubIps', 'fas fa-filter', 'scrub_ip', 'ip', ['ip'], { isOrdered: false }),
  quickservers: kind(
    'common.menu.rapidDeployServers',
    'fas fa-cloud',
    'qs',
    'hostname',
    ['hostname', 'ip', 'vzid'],
    { modulePath: 'qs' },
  ),
  servers: kind('common.menu.servers', 'fas fa-server', 'server', 'hostname', ['hostname']),
  ssl: kind('portal.service.certificates', 'fas fa-lock', 'ssl', 'hostname', ['order_id'], {
    isInMenu: false,
  }),
}

/** The segment that a module has in routes and API addresses. */
export function moduleLinks(module: string): string {
  if (typeof module !== 'string') throw new TypeError('moduleLinks expects a string parameter')
  return serviceModules[module]?.modulePath ?? module
}

/** The fields that name a service, as its records call them: `vps_hostname`. */
export const titleFields = (module: string) => {
  const { prefix = '', titles = [] } = serviceModules[module] ?? {}
  return titles.map(title => `${prefix}_${title}`)
}
