import { serviceRoute } from '@/core/services/addresses'
import { serviceModules } from '@/core/services/modules'
import type { SearchIndex } from '@/core/shell/searchIndex'

const serviceKinds = Object.entries(serviceModules).flatMap(([module, kind]) =>
  kind ? { module, ...kind } : [],
)
export type ServiceKind = (typeof serviceKinds)[number]

/** Which kinds of service the search index holds anything of, and which not. */
export function splitKinds({ tables, results }: SearchIndex) {
  const links = new Set(results.map(([table]) => tables[table]?.link))
  const isOwned = ({ module }: ServiceKind) => links.has(`${serviceRoute(module)}/`)
  return {
    owned: serviceKinds.filter(isOwned),
    others: serviceKinds.filter(one => !isOwned(one) && one.isOrdered),
  }
}
