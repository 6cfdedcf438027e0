import { must } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyLines, initialBilling } from '@/core/services/serviceDetails'

/** A floating IP as its list shows it. */
const floatingIpRow = {
  floating_ip_id: must(0),
  repeat_invoices_cost: '',
  floating_ip_username: '',
  floating_ip_status: '',
  services_name: '',
}
export type FloatingIpRow = typeof floatingIpRow

const floatingIp = {
  floating_ip_ip: '',
  /** The address of the server that it leads to. */
  floating_ip_target_ip: '',
  floating_ip_status: '',
  floating_ip_comment: '',
}
export type FloatingIp = typeof floatingIp

export const useFloatingIpStore = defineServiceStore('floating_ip', {
  module: 'floating_ips',
  list: 'floatingIpList',
  row: floatingIpRow,
  service: floatingIp,
  initial: {
    ...initialBilling,
    extraInfoTables: {
      floating_ip: emptyLines('Connection Information'),
      tutorials: emptyLines('Tutorials'),
    },
  },
})
