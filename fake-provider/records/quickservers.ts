import { emptyQs, type Qs, type QsRow } from '@/views/quickservers/qsRecords'
import { samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

export type QsRecord = Qs & QsRow

export const qs = (changes: Partial<QsRecord> = {}): QsRecord => ({
  ...emptyQs,
  qs_id: 61,
  qs_name: 'qs61',
  cost: '49.00',
  qs_hostname: 'render.sample.example',
  qs_ip: '203.0.113.61',
  qs_vzid: 'qs61',
  qs_status: 'active',
  qs_server_status: 'running',
  qs_os: 'ubuntu-24.04',
  qs_vnc_port: 5961,
  ...changes,
})

export const qsOf = samplesOf(() => [qs()])

export const services: ServiceRecords<QsRecord> = {
  path: 'qs',
  table: {
    id: 'qs_id',
    prefix: 'qs',
    table: 'quickservers',
    label: 'Rapid deploy server',
    search: ['qs_id', 'qs_hostname', 'qs_ip'],
  },
  rowsOf: qsOf,
  unpaid: { qs_ip: '', qs_vnc_port: 0, qs_server_status: 'stopped' },
}
