import type { SearchIndex } from '@/core/shell/searchIndex'
import { moduleLinks } from '@/core/services/modules'

export interface ServiceKind {
  module: string
  /** The key of its name. */
  title: string
  icon: string
  idField: string
  statusField: string
  /** The field of a listed service that the customer knows it by. */
  nameField: string
  isOrdered: boolean
}

const kind = (
  module: string,
  prefix: string,
  name: string,
  title: string,
  icon: string,
  isOrdered = true,
): ServiceKind => ({
  module,
  title,
  icon,
  idField: `${prefix}_id`,
  statusField: `${prefix}_status`,
  nameField: `${prefix}_${name}`,
  isOrdered,
})

export const serviceKinds = [
  kind('vps', 'vps', 'hostname', 'common.menu.vps', 'fas fa-cloud-meatball'),
  kind('domains', 'domain', 'hostname', 'common.menu.domains', 'fas fa-globe'),
  kind('webhosting', 'website', 'hostname', 'common.menu.webhosting', 'far fa-window-maximize'),
  kind('quickservers', 'qs', 'hostname', 'common.menu.rapidDeployServers', 'fas fa-cloud'),
  kind('servers', 'server', 'hostname', 'common.menu.servers', 'fas fa-server'),
  kind('mail', 'mail', 'username', 'common.menu.mail', 'fas fa-envelope-open-text'),
  kind('backups', 'backup', 'username', 'common.menu.storage', 'fas fa-warehouse'),
  kind('licenses', 'license', 'hostname', 'common.menu.licenses', 'fas fa-id-card'),
  kind('ssl', 'ssl', 'hostname', 'portal.service.certificates', 'fas fa-lock'),
  kind('floating_ips', 'floating_ip', 'username', 'common.menu.floatingIps', 'fas fa-location-dot'),
  kind('scrub_ips', 'scrub_ip', 'ip', 'common.menu.scrubIps', 'fas fa-filter', false),
]

/** Which kinds of service the search index holds anything of, and which not. */
export function splitKinds({ tables, results }: SearchIndex) {
  const links = new Set(results.map(([table]) => tables[table]?.link))
  const isOwned = ({ module }: ServiceKind) => links.has(`/${moduleLinks(module)}/`)
  return {
    owned: serviceKinds.filter(isOwned),
    others: serviceKinds.filter(one => !isOwned(one) && one.isOrdered),
  }
}
