import type { RouteRecordRaw } from 'vue-router'

// `deleteFromDns` uses a text of the `billing` namespace.
const meta = { i18n: ['dns', 'validation', 'billing'] }

export default [
  { path: '/dns', component: () => import('./DnsManager.vue'), meta },
  { path: '/dns/:id(\\d+)', component: () => import('./DnsEditor.vue'), meta },
] satisfies RouteRecordRaw[]
