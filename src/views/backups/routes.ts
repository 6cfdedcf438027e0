import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes('backups', {
  list: () => import('./BackupsList.vue'),
  order: () => import('./OrderBackup.vue'),
  view: () => import('./ViewBackup.vue'),
})
