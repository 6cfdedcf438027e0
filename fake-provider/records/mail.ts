import { samplesOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const mail = (changes: ServiceRow = {}): ServiceRow => ({
  mail_id: 11003,
  repeat_invoices_cost: '4.00',
  mail_username: 'mb11003',
  mail_ip: '198.51.100.30',
  mail_status: 'active',
  services_name: 'Outgoing mail',
  ...changes,
})

const rows = () => [mail()]

export const services: ServiceRecords = {
  path: 'mail',
  table: {
    id: 'mail_id',
    prefix: 'mail',
    table: 'mail',
    label: 'Mail',
    search: ['mail_id', 'mail_username'],
  },
  rowsOf: samplesOf(rows),
}
