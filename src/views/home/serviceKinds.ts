import { serviceRoute } from '@/core/services/addresses'
import { serviceModules } from '@/core/services/modules'
import type { SearchIndex } from '@/core/shell/searchIndex'

const serviceKinds = Object.entries(serviceModules).flatMap(([module, kind]) =>
  kind ? { module, ...kind } : [],
)
export type ServiceKind = (typeof serviceKinds)[number]

/** Splits the kinds of service into those in the search index, which the customer owns, and others to order. */
export function splitKinds({ tables, results }: SearchIndex) {
  const links = new Set(results.map(([table]) => tables[table]?.link))
  const isOwned = ({ module }: ServiceKind) => links.has(`${serviceRoute(module)}/`)
  return {
    owned: serviceKinds.filter(isOwned),
    others: serviceKinds.filter(one => !isOwned(one) && one.isOrdered),
  }
}
