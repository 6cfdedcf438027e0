import { backupRoute } from '@/core/server-actions/backupRoute'
import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes(
  'quickservers',
  {
    list: () => import('./QsList.vue'),
    order: () => import('./OrderQs.vue'),
    view: () => import('./ViewQs.vue'),
  },
  // The screens of a server take their texts from the virtual servers'.
  { texts: ['quickservers', 'vps'], view: [backupRoute] },
)
