import { must, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'

/** Storage space as its list shows it. */
const backupRow = {
  backup_id: must(0),
  /** The storage server. */
  backup_name: '',
  backup_cost: '',
  backup_username: '',
  backup_status: '',
  services_name: '',
}
export type BackupRow = Read<typeof backupRow>

const backup = {
  backup_id: 0,
  backup_username: '',
  /** Empty until the storage is set up. */
  backup_ip: '',
  backup_status: '',
}
export type Backup = Read<typeof backup>

export const useBackupStore = defineServiceStore('backup', {
  module: 'backups',
  list: 'backupList',
  row: backupRow,
  service: backup,
  own: { serviceMaster: { backup_name: '' } },
})
