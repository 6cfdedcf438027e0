import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes(
  'licenses',
  {
    list: () => import('./LicensesList.vue'),
    order: () => import('./OrderLicense.vue'),
    view: () => import('./ViewLicense.vue'),
  },
  { order: '/:type?' },
)
