import { anything, maybe, must, tableOf, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { initialBilling, type InfoTable } from '@/core/services/serviceDetails'

const serverRow = { server_id: must(0), account_lid: '', server_hostname: '', server_status: '' }
export type ServerRow = Read<typeof serverRow>

/** A machine in the rack. Unknown fields are empty. */
const asset = { id: '', order_id: '', hostname: '', primary_ipv4: '', ipmi_ip: '' }
export type Asset = Read<typeof asset>

/** An IP network of a server. */
const network = { network: must(''), gateway: '' }

/** Keyed by network, machine or switch port. */
const networkInfo = {
  vlans: tableOf(network),
  vlans6: tableOf(network),
  assets: tableOf(asset),
  switchports: tableOf({ name: '' }),
}
export type NetworkInfo = Read<typeof networkInfo>

export const emptyServer = {
  server_id: 0,
  server_hostname: '',
  server_custid: 0,
  server_type: 0,
  server_currency: 'USD',
  server_order_date: '',
  server_invoice: 0,
  server_coupon: 0,
  server_status: '',
  server_root: '',
  server_dedicated_tag: '0',
  server_custom_tag: '',
  server_comment: '',
  server_initial_bill: 0,
  server_hardware: 0,
  server_ips: 0,
  server_monthly_bill: 0,
  server_setup: 0,
  server_discount: 0,
  server_rep: 0,
  server_date: 0,
  server_total_cost: 0,
  server_location: 0,
  server_hardware_ordered: 0,
  server_billed: 0,
  server_welcome_email: 0,
  server_dedicated_cpu: 0,
  server_dedicated_memory: 0,
  server_dedicated_hd1: 0,
  server_dedicated_hd2: 0,
  server_dedicated_bandwidth: 0,
  server_dedicated_ips: 0,
  server_dedicated_os: 0,
  server_dedicated_cp: 0,
  server_dedicated_raid: 0,
  server_extra: '[]',
}
export type Server = Read<typeof emptyServer>

const noAssets: InfoTable = {
  title: 'Assets',
  size: 2,
  type: 'table',
  header: [
    'Id',
    'Hostname',
    'Description',
    'Location Name',
    'Rack Name',
    'Status',
    'Primary Ipv4',
    'Comments',
  ],
  rows: [],
}

export const useServerStore = defineServiceStore('server', {
  module: 'servers',
  list: 'serverList',
  row: serverRow,
  service: emptyServer,
  own: { ipmiAuth: anything, ipmiLease: maybe(''), networkInfo, locations: tableOf(anything) },
  initial: { ...initialBilling, extraInfoTables: { assets: noAssets } },
})
