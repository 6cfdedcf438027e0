import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyServiceType } from '@/core/services/serviceDetails'

/** A floating IP as its list shows it. */
export interface FloatingIpRow {
  floating_ip_id: number
  repeat_invoices_cost: string
  floating_ip_username: string
  floating_ip_status: string
  services_name: string
}

export interface FloatingIp {
  floating_ip_id: number
  floating_ip_type: number
  floating_ip_currency: string
  floating_ip_order_date: string
  floating_ip_custid: number
  floating_ip_quota: number
  floating_ip_ip: string
  /** The address of the server that it leads to. */
  floating_ip_target_ip: string
  floating_ip_status: string
  floating_ip_invoice: number
  floating_ip_coupon: number
  floating_ip_extra: string
  floating_ip_server_status: string
  floating_ip_comment: string
}

export const emptyFloatingIp = (): FloatingIp => ({
  floating_ip_id: 0,
  floating_ip_type: 0,
  floating_ip_currency: '',
  floating_ip_order_date: '',
  floating_ip_custid: 0,
  floating_ip_quota: 0,
  floating_ip_ip: '',
  floating_ip_target_ip: '',
  floating_ip_status: '',
  floating_ip_invoice: 0,
  floating_ip_coupon: 0,
  floating_ip_extra: '',
  floating_ip_server_status: '',
  floating_ip_comment: '',
})

export const useFloatingIpStore = defineServiceStore('floating_ip', {
  module: 'floating_ips',
  list: 'floatingIpList',
  emptyRow: emptyFloatingIp,
  extraInfoTables: () => ({
    floating_ip: { title: 'Connection Information', rows: [] },
    tutorials: { title: 'Tutorials', rows: [] },
  }),
  own: () => ({
    floatingIpList: [] as FloatingIpRow[],
    serviceType: emptyServiceType('floating_ips'),
    usage_count: 0,
  }),
  ownFields: { serviceType: 'serviceType', usage_count: 'usage_count' },
})
