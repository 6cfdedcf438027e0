import type { RouteRecordRaw } from 'vue-router'

const signIn = { component: () => import('./Login.vue'), meta: { i18n: ['login', 'validation'] } }

export default [
  { path: '/login', ...signIn },
  { path: '/signup', ...signIn },
  { path: '/login_old', component: () => import('./LoginOld.vue'), meta: signIn.meta },
  { path: '/register', component: () => import('./Register.vue'), meta: signIn.meta },
  { path: '/sudo/:sessionid', component: () => import('./Sudo.vue'), meta: { i18n: ['login'] } },
  { path: '/logout', component: () => import('./Logout.vue') },
] satisfies RouteRecordRaw[]
