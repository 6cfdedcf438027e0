import { samplesOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const certificate = (changes: ServiceRow = {}): ServiceRow => ({
  ssl_id: 3005,
  ssl_hostname: 'shop.sample.example',
  ssl_company: 'Sample Ltd',
  services_name: 'Domain certificate',
  ssl_status: 'active',
  ...changes,
})

const rows = () => [certificate()]

export const services: ServiceRecords = {
  path: 'ssl',
  table: {
    id: 'ssl_id',
    prefix: 'ssl',
    table: 'ssl_certs',
    label: 'SSL',
    search: ['ssl_id', 'ssl_hostname'],
  },
  rowsOf: samplesOf(rows),
}
