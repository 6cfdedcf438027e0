import { samplesOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const server = (changes: ServiceRow = {}): ServiceRow => ({
  server_id: 4003,
  account_lid: 'kim@example.com',
  server_hostname: 'metal1.sample.example',
  server_status: 'active',
  ...changes,
})

const rows = () => [server()]

export const services: ServiceRecords = {
  path: 'servers',
  table: {
    id: 'server_id',
    prefix: 'server',
    table: 'servers',
    label: 'Server',
    search: ['server_id', 'server_hostname'],
  },
  rowsOf: samplesOf(rows),
}
