import type { Component } from 'vue'
import type { RouteRecordRaw } from 'vue-router'
import { serviceRoute } from './addresses'

type Screen = () => Promise<Component>

interface RouteRules {
  /** The namespaces of the screens' own texts. */
  texts?: string[]
  /** What may follow the order's address: `/:hostname?/:type?`. */
  order?: string
  /** Further addresses that the view shows, below a service's own: `/:link(backups)/:name/:task`. */
  view?: string[]
}

/** The addresses that every service module has: its list, its order screen, and a service with its sub-screens. */
export function serviceRoutes(
  module: string,
  screens: { list: Screen; order?: Screen; view: Screen },
  { texts = [module], order = '', view = [] }: RouteRules = {},
): RouteRecordRaw[] {
  const path = serviceRoute(module)
  // What services share takes its texts from the virtual servers', which have the most.
  const meta = { i18n: [...new Set([...texts, 'vps'])] }

  return [
    { path, component: screens.list, meta },
    ...(screens.order ? [{ path: `${path}/order${order}`, component: screens.order, meta }] : []),
    ...['/:link?', ...view].map(tail => ({
      path: `${path}/:id(\\d+)${tail}`,
      component: screens.view,
      meta,
    })),
  ]
}
