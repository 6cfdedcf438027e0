import type { Component } from 'vue'
import type { RouteRecordRaw } from 'vue-router'
import { serviceRoute } from './addresses'

type Screen = () => Promise<Component>

/** The addresses that every service module has: its list, its order screen, and a service with its sub-screens. */
export function serviceRoutes(
  module: string,
  screens: { list: Screen; order?: Screen; view: Screen },
  namespaces = [module],
): RouteRecordRaw[] {
  const path = serviceRoute(module)
  const meta = { i18n: namespaces }

  return [
    { path, component: screens.list, meta },
    ...(screens.order ? [{ path: `${path}/order`, component: screens.order, meta }] : []),
    { path: `${path}/:id/:link?`, component: screens.view, meta },
  ]
}
