import type { RouteRecordRaw } from 'vue-router'

const dashboard = { component: () => import('./ClientHome.vue'), meta: { i18n: ['dashboard'] } }

export default [
  { path: '/', ...dashboard },
  { path: '/home', ...dashboard },
] satisfies RouteRecordRaw[]
