import type { MessageKey } from '@/core/messages/translator'
import type texts from '@/locales/en/common.json'

/** Fields by which customers recognize a service, without the module's prefix. `common.labels` has their labels. */
export const knownNames = [
  'hostname',
  'ip',
  'username',
  'key',
] as const satisfies (keyof typeof texts.labels)[]

/** How the portal names, lists and finds the services of one kind. */
interface ServiceModule {
  /** Message key of the plural name, as in the menu. The singular is `portal.kinds.<module>`. */
  name: MessageKey
  icon: string
  /** The prefix of field names in the module's records: `vps` in `vps_hostname`. */
  prefix: string
  /** The field that names a service on the dashboard and in the standard list. */
  listedBy: (typeof knownNames)[number]
  /** The fields that name a service elsewhere, without the prefix, the most important first. */
  titles: string[]
  /** The module's segment in URLs, if it differs from the module's name. */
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

/** Returns a module's segment in routes and API URLs. */
export function moduleLinks(module: string): string {
  if (typeof module !== 'string') throw new TypeError('moduleLinks expects a string parameter')
  return serviceModules[module]?.modulePath ?? module
}

/** Returns the fields that name a service, with the module's prefix: `vps_hostname`. */
export const titleFields = (module: string) => {
  const { prefix = '', titles = [] } = serviceModules[module] ?? {}
  return titles.map(title => `${prefix}_${title}`)
}
