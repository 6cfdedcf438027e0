import type { Component } from 'vue'
import type { RouteRecordRaw } from 'vue-router'
import { serviceRoute } from './addresses'
import { serviceModules } from './modules'

type Screen = () => Promise<Component>

interface RouteRules {
  /** The message namespaces of the module's own screens. */
  texts?: string[]
  /** Parameters that follow the order's path: `/:hostname?/:type?`. */
  order?: string
  /** Further paths below a service's own that open its view: `/:link(backups)/:name/:task`. */
  view?: string[]
}

/**
 * Returns the routes of a service module: its list, its order page if it has one, and a service with its sub-screens.
 * The order page defaults to `PackageOrder`.
 */
export function serviceRoutes(
  module: string,
  screens: { list: Screen; order?: Screen; view: Screen },
  { texts = [module], order = '', view = [] }: RouteRules = {},
): RouteRecordRaw[] {
  const path = serviceRoute(module)
  // The screens that all modules share use texts of the `vps` namespace.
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
