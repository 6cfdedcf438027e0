import type { Backup, BackupRow } from '@/views/backups/backupStore'
import { samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

export const storage = (changes: Partial<Backup & BackupRow> = {}): Backup & BackupRow => ({
  backup_id: 2007,
  backup_name: 'storage3',
  backup_cost: '8.00',
  backup_username: 'backup2007',
  backup_ip: '198.51.100.7',
  backup_status: 'active',
  services_name: '500 GB storage',
  ...changes,
})

export const services: ServiceRecords<Backup & BackupRow> = {
  path: 'backups',
  table: {
    id: 'backup_id',
    prefix: 'backup',
    table: 'backups',
    label: 'Storage',
    search: ['backup_id', 'backup_username', 'backup_ip'],
  },
  rowsOf: samplesOf(() => [storage()]),
  unpaid: { backup_ip: '' },
}
