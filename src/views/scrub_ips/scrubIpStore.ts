import { anything, must, tableOf, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { serviceType } from '@/core/services/serviceDetails'

/** A row of the list of scrub IPs: addresses that filters and firewall rules protect. */
const scrubIpRow = {
  scrub_ip_id: must(0),
  repeat_invoices_cost: '',
  scrub_ip_ip: '',
  scrub_ip_status: '',
  services_name: '',
}
export type ScrubIpRow = Read<typeof scrubIpRow>

const scrubIp = {
  scrub_ip_id: 0,
  scrub_ip_ip: '',
  scrub_ip_status: '',
  /** The service that the IP address came with. */
  scrub_ip_service_module: '',
  scrub_ip_service_id: 0,
}
export type ScrubIp = Read<typeof scrubIp>

/** The request that deletes a filter sends `dest` and `filter_name` back unchanged. */
const filterRule = {
  /** A description of what the filter does. */
  filter: '',
  destination_ip: '',
  /** One port or several. */
  dest: anything,
  /** The filter's type. */
  filter_name: anything,
}
export type FilterRule = Read<typeof filterRule>

/** A rule without an id is in force, too, but can't be deleted. */
const firewallRule = {
  id: anything,
  protocol: '',
  destination_ip: '',
  destination_port: '',
  source_ip: '',
  source_port: '',
  /** Usually `block` or `whitelist`. */
  xdp_action: '',
}
export type FirewallRule = Read<typeof firewallRule>

const geoFirewallRule = {
  id: anything,
  destination_ip: '',
  destination_port: '',
  source_country: '',
  source_asn: '',
  xdp_action: '',
}
export type GeoFirewallRule = Read<typeof geoFirewallRule>

const filterType = { name: '', value: '' }

export const useScrubIpStore = defineServiceStore('scrub_ip', {
  module: 'scrub_ips',
  list: 'scrubIpList',
  row: scrubIpRow,
  service: scrubIp,
  own: {
    serviceType,
    firewallRules: [firewallRule],
    geoFirewallRules: [geoFirewallRule],
    filterRules: [filterRule],
    /** A new filter sends its type's key in this table. If the provider sends a list, the key is the position. */
    filterTypes: tableOf(filterType),
    /** Country names by country code. */
    countries: tableOf(''),
  },
})
