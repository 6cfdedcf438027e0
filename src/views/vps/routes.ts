import { backupRoute } from '@/core/server-actions/backupRoute'
import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes(
  'vps',
  {
    list: () => import('./VpsList.vue'),
    order: () => import('./OrderVps.vue'),
    view: () => import('./ViewVps.vue'),
  },
  { view: [backupRoute] },
)
