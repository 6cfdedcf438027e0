import { emptyFloatingIp, type FloatingIp, type FloatingIpRow } from '@/views/floating_ips/floatingIpStore'
import { samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

export type FloatingIpRecord = FloatingIp & FloatingIpRow

export const floatingIp = (changes: Partial<FloatingIpRecord> = {}): FloatingIpRecord => ({
  ...emptyFloatingIp,
  floating_ip_id: 12031,
  repeat_invoices_cost: '3.00',
  floating_ip_username: 'floating12031',
  floating_ip_ip: '203.0.113.77',
  floating_ip_target_ip: '203.0.113.12',
  floating_ip_status: 'active',
  floating_ip_comment: '',
  services_name: 'Floating IP',
  ...changes,
})

export const floatingIpsOf = samplesOf(() => [
  floatingIp(),
  floatingIp({
    floating_ip_id: 12036,
    floating_ip_username: 'floating12036',
    floating_ip_ip: '203.0.113.78',
    floating_ip_target_ip: '203.0.113.14',
    floating_ip_comment: 'Moves to the new web server in January',
  }),
])

export const services: ServiceRecords<FloatingIpRecord> = {
  path: 'floating_ips',
  table: {
    id: 'floating_ip_id',
    prefix: 'floating_ip',
    table: 'floating_ips',
    label: 'Floating IP',
    search: ['floating_ip_id', 'floating_ip_ip', 'floating_ip_target_ip'],
  },
  rowsOf: floatingIpsOf,
  unpaid: { floating_ip_ip: '', floating_ip_target_ip: '' },
}
