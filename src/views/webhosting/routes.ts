import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes('webhosting', {
  list: () => import('./WebsitesList.vue'),
  order: () => import('./OrderWebsite.vue'),
  view: () => import('./ViewWebsite.vue'),
})
