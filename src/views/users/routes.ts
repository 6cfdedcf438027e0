import type { RouteRecordRaw } from 'vue-router'

const meta = { i18n: ['users', 'validation'] }
const addEdit = { component: () => import('./AddEdit.vue'), meta }

export default [
  { path: '/users', component: () => import('./List.vue'), meta },
  { path: '/users/add', ...addEdit },
  { path: '/users/edit/:id', ...addEdit },
] satisfies RouteRecordRaw[]
