import type { RouteRecordRaw } from 'vue-router'

export default [
  { path: '/', alias: '/home', component: () => import('./ClientHome.vue'), meta: { i18n: ['dashboard'] } },
] satisfies RouteRecordRaw[]
