import type { Component } from 'vue'
import type { RouteRecordRaw } from 'vue-router'
import { serviceRoute } from './addresses'
import { serviceModules } from './modules'

type Screen = () => Promise<Component>

interface RouteRules {
  /** The namespaces of the screens' own texts. */
  texts?: string[]
  /** What may follow the order's address: `/:hostname?/:type?`. */
  order?: string
  /** Further addresses that the view shows, below a service's own: `/:link(backups)/:name/:task`. */
  view?: string[]
}

/**
 * The addresses that every service module has: its list, its order, which sells packages where no screen of its own is
 * named, and a service with its sub-screens.
 */
export function serviceRoutes(
  module: string,
  screens: { list: Screen; order?: Screen; view: Screen },
  { texts = [module], order = '', view = [] }: RouteRules = {},
): RouteRecordRaw[] {
  const path = serviceRoute(module)
  // What services share takes its texts from the virtual servers', which have the most.
  const meta = { i18n: [...new Set([...texts, 'vps'])] }

  const orderScreen = screens.order
    ? { component: screens.order }
    : { component: () => import('./order/PackageOrder.vue'), props: { module } }

  return [
    { path, component: screens.list, meta },
    ...(serviceModules[module]?.isOrdered ? [{ path: `${path}/order${order}`, meta, ...orderScreen }] : []),
    ...['/:link?', ...view].map(tail => ({
      path: `${path}/:id(\\d+)${tail}`,
      component: screens.view,
      meta,
    })),
  ]
}
