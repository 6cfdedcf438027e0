import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyServiceType } from '@/core/services/serviceDetails'

/** A protected address as its list shows it. */
export interface ScrubIpRow {
  scrub_ip_id: number
  repeat_invoices_cost: string
  scrub_ip_ip: string
  scrub_ip_status: string
  services_name: string
}

const emptyScrubIp = () => ({
  scrub_ip_id: 0,
  scrub_ip_ip: '',
  scrub_ip_status: '',
  /** The service that the address comes from. */
  scrub_ip_service_module: '',
  scrub_ip_service_id: 0,
})

export type ScrubIp = ReturnType<typeof emptyScrubIp>

export interface FilterRule {
  /** What it does, in words. */
  filter: string
  destination_ip: string
  /** The port. */
  dest: number | string
  /** Its type. */
  filter_name: string
}

export interface FirewallRule {
  id: number
  protocol: string
  destination_ip: string
  destination_port: number | string
  source_ip: string
  source_port: number | string
  xdp_action: 'block' | 'whitelist'
}

export interface GeoFirewallRule {
  id: number
  destination_ip: string
  destination_port: number | string
  source_country?: string
  source_asn?: number | string
  xdp_action: 'block' | 'whitelist'
}

export interface FilterType {
  name: string
  value: string
}

export const useScrubIpStore = defineServiceStore('scrub_ip', {
  module: 'scrub_ips',
  emptyRow: emptyScrubIp,
  list: 'scrubIpList',
  own: () => ({
    scrubIpList: [] as ScrubIpRow[],
    serviceType: emptyServiceType('scrub_ips'),
    firewallRules: [] as FirewallRule[],
    geoFirewallRules: [] as GeoFirewallRule[],
    filterRules: [] as FilterRule[],
    filterTypes: [] as FilterType[] | Record<string, FilterType>,
    /** By code. */
    countries: {} as Record<string, string>,
  }),
  ownFields: {
    serviceType: 'serviceType',
    firewallRules: 'firewallRules',
    geoFirewallRules: 'geoFirewallRules',
    filterRules: 'filterRules',
    filterTypes: 'filterTypes',
    countries: 'countries',
  },
})
