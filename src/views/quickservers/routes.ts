import { backupRoute } from '@/core/server-actions/backupRoute'
import { serviceRoutes } from '@/core/services/serviceRoutes'

// The screens of a server take their texts from the virtual servers'.
const namespaces = ['quickservers', 'vps']
const view = () => import('./ViewQs.vue')

export default [
  ...serviceRoutes(
    'quickservers',
    { list: () => import('./QsList.vue'), order: () => import('./OrderQs.vue'), view },
    namespaces,
  ),
  backupRoute('quickservers', view, namespaces),
]
