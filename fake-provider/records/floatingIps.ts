import { recordsOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const floatingIp = (changes: ServiceRow = {}): ServiceRow => ({
  floating_ip_id: 12031,
  repeat_invoices_cost: '3.00',
  floating_ip_username: 'floating12031',
  floating_ip_ip: '203.0.113.77',
  floating_ip_target_ip: '203.0.113.12',
  floating_ip_status: 'active',
  services_name: 'Floating IP',
  ...changes,
})

const rows = () => [floatingIp()]

export const services: ServiceRecords = {
  path: 'floating_ips',
  table: {
    id: 'floating_ip_id',
    prefix: 'floating_ip',
    table: 'floating_ips',
    label: 'Floating IP',
    search: ['floating_ip_id', 'floating_ip_ip', 'floating_ip_target_ip'],
  },
  rowsOf: recordsOf(({ customer }) => (customer.isEmpty ? [] : rows())),
}
