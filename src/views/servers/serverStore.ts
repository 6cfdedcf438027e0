import { defineServiceStore } from '@/core/services/defineServiceStore'
import type { InfoTable } from '@/core/services/serviceDetails'

/** A dedicated server as its list shows it. */
export interface ServerRow {
  server_id: number
  account_lid: string
  server_hostname: string
  server_status: string
}

/** A machine in the rack. */
export interface Asset {
  id: number
  order_id: number
  hostname: string
  primary_ipv4: string
  ipmi_ip: string
}

/** The addresses that lead to a server. */
export interface Network {
  network: string
  gateway?: string
}

/** By address, machine or port; the provider sends an empty list where there are none. */
type ByName<Entry> = Record<string, Entry> | Entry[]

export interface NetworkInfo {
  vlans: ByName<Network>
  vlans6: ByName<Network>
  assets: ByName<Asset>
  switchports: ByName<{ name: string }>
}

export const emptyServer = () => ({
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
  server_discount: null as number | null,
  server_rep: 0,
  server_date: 0,
  server_total_cost: 0,
  server_location: null as number | null,
  server_hardware_ordered: 0,
  server_billed: 0,
  server_welcome_email: 0,
  server_dedicated_cpu: 0,
  server_dedicated_memory: 0,
  server_dedicated_hd1: 0,
  server_dedicated_hd2: null as number | null,
  server_dedicated_bandwidth: 0,
  server_dedicated_ips: 0,
  server_dedicated_os: 0,
  server_dedicated_cp: null as number | null,
  server_dedicated_raid: 0,
  server_extra: '[]',
})

export type Server = ReturnType<typeof emptyServer>

const emptyAssets = (): InfoTable => ({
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
})

export const useServerStore = defineServiceStore('server', {
  module: 'servers',
  emptyRow: emptyServer,
  extraInfoTables: () => ({ assets: emptyAssets() }),
  list: 'serverList',
  own: () => ({
    serverList: [] as ServerRow[],
    ipmiAuth: false as boolean | string,
    ipmiLease: false as boolean | string,
    networkInfo: { vlans: {}, vlans6: {}, assets: {}, switchports: {} } as NetworkInfo,
    locations: {} as Record<string, unknown>,
  }),
  ownFields: { ipmiAuth: 'ipmiAuth', networkInfo: 'networkInfo', locations: 'locations' },
})
