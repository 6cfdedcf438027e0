import type { RouteLocationRaw, RouteRecordNormalized } from 'vue-router'
import { router } from './router'

type Loader = () => Promise<unknown>

/** Views that are loading or have loaded. */
const prefetchedViews = new Set<Loader>()

const isLoader = (view: unknown): view is Loader => typeof view === 'function'

export function prefetchRecordViews({ components }: RouteRecordNormalized) {
  for (const view of Object.values(components ?? {}).filter(isLoader)) {
    if (prefetchedViews.has(view)) continue
    prefetchedViews.add(view)
    view().catch(() => prefetchedViews.delete(view))
  }
}

export const prefetchRoute = (location: RouteLocationRaw) =>
  router.resolve(location).matched.forEach(prefetchRecordViews)

export const prefetchCommonRoutes = () =>
  ['/domains', '/servers', '/vps', '/websites', '/tickets', '/invoices', '/account/info'].forEach(
    prefetchRoute,
  )
