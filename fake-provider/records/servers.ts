import { emptyServer, type Server, type ServerRow } from '@/views/servers/serverStore'
import { recordsOf, samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

export type ServerRecord = Server & ServerRow & { server_ip: string; server_cost: string }

export const server = (changes: Partial<ServerRecord> = {}): ServerRecord => ({
  ...emptyServer,
  server_id: 4003,
  account_lid: 'kim@example.com',
  server_hostname: 'metal1.sample.example',
  server_order_date: '2025-06-14',
  server_status: 'active',
  server_ip: '203.0.113.130',
  server_cost: '149.00',
  ...changes,
})

export const services: ServiceRecords<ServerRecord> = {
  path: 'servers',
  table: {
    id: 'server_id',
    prefix: 'server',
    table: 'servers',
    label: 'Server',
    search: ['server_id', 'server_hostname'],
  },
  rowsOf: samplesOf(() => [server()]),
  unpaid: { server_ip: '' },
}

/** The ids of preconfigured servers that are sold. One is still listed, as if sold while the customer read the list. */
export const soldMachines = recordsOf(() => new Set([19]))
