import type { RouteRecordRaw } from 'vue-router'

const signIn = { component: () => import('./Login.vue'), meta: { i18n: ['login', 'validation'] } }

export default [
  { path: '/login', ...signIn },
  { path: '/signup', ...signIn },
  { path: '/logout', component: () => import('./Logout.vue') },
] satisfies RouteRecordRaw[]
