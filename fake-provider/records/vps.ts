import { recordsOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const vps = (changes: ServiceRow = {}): ServiceRow => ({
  vps_id: 12,
  vps_name: 'vps12',
  repeat_invoices_cost: '12.00',
  vps_hostname: 'web1.sample.example',
  vps_ip: '203.0.113.12',
  vps_status: 'active',
  services_name: 'KVM Linux, 2 slices',
  vps_comment: '',
  ...changes,
})

const rows = () => [
  vps(),
  vps({ vps_id: 14, vps_name: 'vps14', vps_hostname: 'web2.sample.example', vps_ip: '203.0.113.14' }),
  vps({
    vps_id: 15,
    vps_name: 'vps15',
    vps_hostname: 'db1.sample.example',
    vps_ip: '203.0.113.15',
    vps_comment: 'Nightly dumps at 3',
  }),
  vps({
    vps_id: 21,
    vps_name: 'vps21',
    vps_hostname: 'staging.sample.example',
    vps_ip: '203.0.113.21',
    vps_status: 'pending',
  }),
  vps({
    vps_id: 9,
    vps_name: 'vps9',
    vps_hostname: 'old.sample.example',
    vps_ip: '203.0.113.9',
    vps_status: 'canceled',
  }),
]

export const services: ServiceRecords = {
  path: 'vps',
  table: {
    id: 'vps_id',
    prefix: 'vps',
    table: 'vps',
    label: 'VPS',
    search: ['vps_id', 'vps_hostname', 'vps_ip'],
  },
  rowsOf: recordsOf(({ customer }) => (customer.isEmpty ? [] : rows())),
}
