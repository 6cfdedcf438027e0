import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes('ssl', {
  list: () => import('./SslList.vue'),
  order: () => import('./OrderSsl.vue'),
  view: () => import('./ViewSsl.vue'),
})
