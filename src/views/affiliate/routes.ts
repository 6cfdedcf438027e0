import type { LocationQueryValue, RouteRecordRaw } from 'vue-router'

const meta = { i18n: ['affiliate'] }

const textOf = (value: LocationQueryValue | LocationQueryValue[] | undefined) => [value].flat()[0] ?? ''

export default [
  { path: '/affiliate', component: () => import('./Affiliate.vue'), meta },
  { path: '/affiliate/signups', component: () => import('./Signups.vue'), meta },
  {
    path: '/affiliate/download/:format/:status',
    component: () => import('./Signups.vue'),
    meta,
    beforeEnter: async ({ params }) => {
      const { downloadOnArrival } = await import('./downloadSignups')
      downloadOnArrival(textOf(params.format), textOf(params.status))
      return '/affiliate/signups'
    },
  },
  { path: '/affiliate/status', component: () => import('./Status.vue'), meta },
  { path: '/affiliate/dock_setup', component: () => import('./DockSetup.vue'), meta },
  { path: '/affiliate/payment_setup', component: () => import('./PaymentSetup.vue'), meta },
  { path: '/affiliate/faq', component: () => import('./Faq.vue'), meta },
  { path: '/affiliate/tos', component: () => import('./Tos.vue'), meta },
  { path: '/affiliate/rich_report', component: () => import('./RichReport.vue'), meta },
  { path: '/affiliate/web_traffic', component: () => import('./WebTraffic.vue'), meta },
  { path: '/affiliate/sales_graph', component: () => import('./SalesGraph.vue'), meta },
  { path: '/affiliate/traffic_graph', component: () => import('./TrafficGraph.vue'), meta },
  { path: '/affiliate/banners', component: () => import('./ViewBanners.vue'), meta },
  {
    path: '/affiliate/banners/:id',
    component: () => import('./ViewBanner.vue'),
    meta,
    props: ({ params, query }) => ({
      image: textOf(params.id),
      width: textOf(query.w),
      height: textOf(query.h),
    }),
  },
] satisfies RouteRecordRaw[]
