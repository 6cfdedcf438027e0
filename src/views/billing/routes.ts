import type { RouteRecordRaw } from 'vue-router'

const meta = { i18n: ['billing'] }

export default [
  { path: '/cart/:ids?', component: () => import('./Cart.vue'), meta },
  { path: '/invoices/:id?', component: () => import('./InvoicesList.vue'), meta },
  { path: '/payment_types', component: () => import('./PaymentTypes.vue'), meta },
  { path: '/prepays', component: () => import('./PrePays.vue'), meta },
  { path: '/pay/:method/:invoices/:done?', component: () => import('./Pay.vue'), meta },
  { path: '/payment_success', component: () => import('./PaymentSuccess.vue'), meta },
  { path: '/order_needs_payment/:label', component: () => import('./OrderNeedsPayment.vue'), meta },
] satisfies RouteRecordRaw[]
