import { defineServiceStore } from '@/core/services/defineServiceStore'

/** Storage space as its list shows it. */
export interface BackupRow {
  backup_id: number
  /** The storage server. */
  backup_name: string
  backup_cost: string
  backup_username: string
  backup_status: string
  services_name: string
}

export interface Backup {
  backup_id: number
  backup_username: string
  /** Empty until the storage is set up. */
  backup_ip: string
  backup_status: string
}

export const useBackupStore = defineServiceStore('backup', {
  module: 'backups',
  emptyRow: (): Backup => ({ backup_id: 0, backup_username: '', backup_ip: '', backup_status: '' }),
  list: 'backupList',
  own: () => ({ backupList: [] as BackupRow[], serviceMaster: { backup_name: '' } }),
  ownFields: { serviceMaster: 'serviceMaster' },
})
