import type {
  FilterRule,
  FirewallRule,
  GeoFirewallRule,
  ScrubIp,
  ScrubIpRow,
} from '@/views/scrub_ips/scrubIpStore'
import { recordsOf, samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

const scrubIp = (changes: Partial<ScrubIp & ScrubIpRow> = {}): ScrubIp & ScrubIpRow => ({
  scrub_ip_id: 13002,
  repeat_invoices_cost: '25',
  scrub_ip_ip: '203.0.113.80',
  scrub_ip_status: 'active',
  scrub_ip_service_module: 'floating_ips',
  scrub_ip_service_id: 12031,
  services_name: 'Protected address',
  ...changes,
})

/** The filters and firewall rules of the protected address. */
export const guardOf = recordsOf(() => ({
  filters: [
    { filter: 'Drops malformed DNS', destination_ip: '203.0.113.80', dest: 53, filter_name: 'dns' },
  ] as FilterRule[],
  rules: [
    {
      id: 1,
      protocol: 'tcp',
      destination_ip: '203.0.113.80',
      destination_port: '22',
      source_ip: '198.51.100.7',
      source_port: '',
      xdp_action: 'whitelist',
    },
  ] as FirewallRule[],
  geoRules: [] as GeoFirewallRule[],
}))

export const services: ServiceRecords<ScrubIp & ScrubIpRow> = {
  path: 'scrub_ips',
  table: {
    id: 'scrub_ip_id',
    prefix: 'scrub_ip',
    table: 'scrub_ips',
    label: 'Scrub IP',
    search: ['scrub_ip_id', 'scrub_ip_ip'],
  },
  rowsOf: samplesOf(() => [scrubIp()]),
}
