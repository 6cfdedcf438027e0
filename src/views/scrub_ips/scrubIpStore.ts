import { anything, must, tableOf, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { serviceType } from '@/core/services/serviceDetails'

/** A protected address as its list shows it. */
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
  /** The service that the address comes from. */
  scrub_ip_service_module: '',
  scrub_ip_service_id: 0,
}
export type ScrubIp = Read<typeof scrubIp>

/** A deletion names its type and its ports as they came. */
const filterRule = {
  /** What it does, in words. */
  filter: '',
  destination_ip: '',
  /** The port, or several. */
  dest: anything,
  /** Its type. */
  filter_name: anything,
}
export type FilterRule = Read<typeof filterRule>

/** A rule without an id can't be deleted, but guards the address all the same. */
const firewallRule = {
  id: anything,
  protocol: '',
  destination_ip: '',
  destination_port: '',
  source_ip: '',
  source_port: '',
  /** Mostly `block` or `whitelist`. */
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
    /** A new filter names its type by the key in this table, or by the position in a list. */
    filterTypes: tableOf(filterType),
    /** By code. */
    countries: tableOf(''),
  },
})
