import { emptyVps, type Vps, type VpsRow } from '@/views/vps/vpsRecords'
import { recordsOf } from '../provider'
import { addressOf, type ServiceRecords } from '../services'

export type VpsRecord = Vps & VpsRow & Record<'vps_slices' | 'vps_diskmax' | 'vps_diskused', number>

export const vps = (changes: Partial<VpsRecord> = {}): VpsRecord => ({
  ...emptyVps,
  vps_id: 12,
  vps_name: 'host12',
  repeat_invoices_cost: '20.00',
  vps_hostname: 'web1.sample.example',
  vps_ip: '203.0.113.12',
  vps_status: 'active',
  vps_server_status: 'running',
  services_name: 'KVM Linux',
  vps_slices: 2,
  vps_diskmax: 80 * 1024,
  vps_diskused: 31 * 1024,
  vps_os: 'ubuntu-24.04',
  vps_vnc_port: 5912,
  vps_vzid: 'vps12',
  ...changes,
})

/** Returns a server with a unique VZID and IP address, derived from its id. */
export const numberedVps = (id: number, changes: Partial<VpsRecord> = {}) =>
  vps({
    vps_id: id,
    vps_name: `host${id % 40}`,
    vps_vzid: `vps${id}`,
    vps_ip: addressOf(id),
    ...changes,
  })

const statuses = ['active', 'active', 'active', 'active', 'pending', 'expired', 'canceled']

const thousands = () =>
  Array.from({ length: 5000 }, (_, index) =>
    numberedVps(100_000 + index, {
      vps_hostname: `node${index}.fleet.example`,
      vps_status: statuses[index % statuses.length],
      repeat_invoices_cost: (10 + (index % 9)).toFixed(2),
    }),
  )

export const vpsOf = recordsOf(({ customer }) => {
  if (customer.isEmpty) return []
  if (customer.hasThousands) return thousands()
  return [
    vps(),
    vps({ vps_id: 14, vps_vzid: 'vps14', vps_hostname: 'web2.sample.example', vps_ip: '203.0.113.14' }),
    vps({
      vps_id: 15,
      vps_vzid: 'vps15',
      vps_hostname: 'db1.sample.example',
      vps_ip: '203.0.113.15',
      vps_slices: 4,
      vps_comment: 'Nightly dumps at 3',
    }),
    vps({
      vps_id: 21,
      vps_vzid: 'vps21',
      vps_hostname: 'staging.sample.example',
      vps_ip: '',
      vps_status: 'pending',
      vps_server_status: 'stopped',
    }),
    vps({
      vps_id: 9,
      vps_vzid: 'vps9',
      vps_hostname: 'old.sample.example',
      vps_ip: '203.0.113.9',
      vps_status: 'canceled',
      vps_server_status: 'stopped',
    }),
  ]
})

/** Additional IP addresses, by the id of their server. */
export const extraIpsOf = recordsOf(() => new Map<number, string[]>([[12, ['203.0.113.200']]]))

export const services: ServiceRecords<VpsRecord> = {
  path: 'vps',
  table: {
    id: 'vps_id',
    prefix: 'vps',
    table: 'vps',
    label: 'VPS',
    search: ['vps_id', 'vps_hostname', 'vps_ip'],
  },
  rowsOf: vpsOf,
  unpaid: { vps_ip: '', vps_server_status: 'stopped' },
}
