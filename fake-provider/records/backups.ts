import { recordsOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const storage = (changes: ServiceRow = {}): ServiceRow => ({
  backup_id: 2007,
  backup_name: 'storage3',
  backup_cost: '8.00',
  backup_username: 'backup2007',
  backup_ip: '198.51.100.7',
  backup_status: 'active',
  services_name: '500 GB storage',
  ...changes,
})

const rows = () => [storage()]

export const services: ServiceRecords = {
  path: 'backups',
  table: {
    id: 'backup_id',
    prefix: 'backup',
    table: 'backups',
    label: 'Storage',
    search: ['backup_id', 'backup_username', 'backup_ip'],
  },
  rowsOf: recordsOf(({ customer }) => (customer.isEmpty ? [] : rows())),
}
