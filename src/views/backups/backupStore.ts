import { must, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'

/** A row of the storage list. */
const backupRow = {
  backup_id: must(0),
  /** The name of the storage server. */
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
  /** Empty until the storage has been set up. */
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
