import { samplesOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const scrubIp = (changes: ServiceRow = {}): ServiceRow => ({
  scrub_ip_id: 13002,
  repeat_invoices_cost: '25.00',
  scrub_ip_ip: '203.0.113.80',
  scrub_ip_status: 'active',
  services_name: 'Protected address',
  ...changes,
})

const rows = () => [scrubIp()]

export const services: ServiceRecords = {
  path: 'scrub_ips',
  table: {
    id: 'scrub_ip_id',
    prefix: 'scrub_ip',
    table: 'scrub_ips',
    label: 'Scrub IP',
    search: ['scrub_ip_id', 'scrub_ip_ip'],
  },
  rowsOf: samplesOf(rows),
}
