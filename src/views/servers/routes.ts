import type { RouteRecordRaw } from 'vue-router'
import { serviceRoutes } from '@/core/services/serviceRoutes'

export default [
  ...serviceRoutes('servers', {
    list: () => import('./ServersList.vue'),
    order: () => import('./OrderServer.vue'),
    view: () => import('./ViewServer.vue'),
  }),
  {
    path: '/servers/order/buy_now_server',
    component: () => import('./OrderDedicated.vue'),
    meta: { i18n: ['servers', 'vps'] },
  },
] satisfies RouteRecordRaw[]
