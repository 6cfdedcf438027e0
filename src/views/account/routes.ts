import type { RouteRecordRaw } from 'vue-router'

const meta = { i18n: ['account', 'validation'] }

export default [
  { path: '/account/settings', component: () => import('./AccountSettings.vue'), meta },
  { path: '/account/username', component: () => import('./ChangeUsername.vue'), meta },
  { path: '/account/pass', component: () => import('./ChangePass.vue'), meta },
  { path: '/account/info', component: () => import('./ContactInfo.vue'), meta },
] satisfies RouteRecordRaw[]
