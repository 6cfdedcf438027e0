import type { RouteRecordRaw } from 'vue-router'

const meta = { i18n: ['dns', 'validation'] }

export default [
  { path: '/dns', component: () => import('./DnsManager.vue'), meta },
  { path: '/dns/:id(\\d+)', component: () => import('./DnsEditor.vue'), meta },
] satisfies RouteRecordRaw[]
