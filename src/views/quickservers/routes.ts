import { backupRoute } from '@/core/server-actions/backupRoute'
import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes(
  'quickservers',
  {
    list: () => import('./QsList.vue'),
    order: () => import('./OrderQs.vue'),
    view: () => import('./ViewQs.vue'),
  },
  { view: [backupRoute] },
)
