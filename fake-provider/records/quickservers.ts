import { recordsOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const quickserver = (changes: ServiceRow = {}): ServiceRow => ({
  qs_id: 61,
  qs_name: 'qs61',
  cost: '49.00',
  qs_hostname: 'render.sample.example',
  qs_ip: '203.0.113.61',
  qs_status: 'active',
  qs_comment: '',
  ...changes,
})

const rows = () => [quickserver()]

export const services: ServiceRecords = {
  path: 'qs',
  table: {
    id: 'qs_id',
    prefix: 'qs',
    table: 'quickservers',
    label: 'Rapid deploy server',
    search: ['qs_id', 'qs_hostname', 'qs_ip'],
  },
  rowsOf: recordsOf(({ customer }) => (customer.isEmpty ? [] : rows())),
}
