import type { RouteRecordRaw } from 'vue-router'

const meta = { i18n: ['tickets'] }

export default [
  { path: '/tickets', component: () => import('./TicketsList.vue'), meta },
  { path: '/tickets/new', component: () => import('./NewTicket.vue'), meta },
  { path: '/tickets/:ticketmaskid', component: () => import('./ViewTicket.vue'), meta },
] satisfies RouteRecordRaw[]
