import { backupRoute } from '@/core/server-actions/backupRoute'
import { serviceRoutes } from '@/core/services/serviceRoutes'

const view = () => import('./ViewVps.vue')

export default [
  ...serviceRoutes('vps', {
    list: () => import('./VpsList.vue'),
    order: () => import('./OrderVps.vue'),
    view,
  }),
  backupRoute('vps', view, ['vps']),
]
