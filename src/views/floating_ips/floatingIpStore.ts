import { must, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyLines, initialBilling, serviceType } from '@/core/services/serviceDetails'

const floatingIpRow = {
  floating_ip_id: must(0),
  repeat_invoices_cost: '',
  floating_ip_username: '',
  floating_ip_status: '',
  services_name: '',
}
export type FloatingIpRow = Read<typeof floatingIpRow>

export const emptyFloatingIp = {
  floating_ip_id: 0,
  floating_ip_type: 0,
  floating_ip_currency: '',
  floating_ip_order_date: '',
  floating_ip_custid: 0,
  floating_ip_quota: 0,
  floating_ip_ip: '',
  /** The IP address of the server that receives the traffic. */
  floating_ip_target_ip: '',
  floating_ip_status: '',
  floating_ip_invoice: 0,
  floating_ip_coupon: 0,
  floating_ip_extra: '',
  floating_ip_server_status: '',
  floating_ip_comment: '',
}
export type FloatingIp = Read<typeof emptyFloatingIp>

export const useFloatingIpStore = defineServiceStore('floating_ip', {
  module: 'floating_ips',
  list: 'floatingIpList',
  row: floatingIpRow,
  service: emptyFloatingIp,
  own: { serviceType, usage_count: 0 },
  initial: {
    ...initialBilling,
    extraInfoTables: {
      floating_ip: emptyLines('Connection Information'),
      tutorials: emptyLines('Tutorials'),
    },
  },
})
