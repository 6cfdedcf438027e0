import { emptyServiceType, type ServiceType } from '@/core/services/serviceDetails'

/** A virtual server as its list shows it. */
export interface VpsRow {
  vps_id: number
  /** The host server's name. */
  vps_name: string
  repeat_invoices_cost: string
  vps_hostname: string
  vps_ip: string
  vps_status: string
  services_name: string
  vps_comment: string
}

export const emptyVps = () => ({
  vps_comment: '',
  vps_coupon: 0,
  vps_currency: 'USD',
  vps_custid: 0,
  vps_diskmax: 0,
  vps_diskused: 0,
  vps_extra: '',
  vps_hostname: '',
  vps_id: 0,
  vps_invoice: 0,
  vps_ip: '',
  vps_ipv6: null as string | null,
  vps_location: 1,
  vps_mac: '',
  vps_order_date: '',
  vps_os: '',
  vps_platform: 'kvm',
  vps_rootpass: '',
  vps_server: 0,
  /** Its power state. */
  vps_server_status: '',
  vps_slices: 0,
  vps_status: '',
  vps_type: 0,
  vps_version: '',
  vps_vnc: '',
  vps_vnc_port: 0,
  vps_vzid: '',
})

export type Vps = ReturnType<typeof emptyVps>

export const emptyHost = () => ({
  vps_id: 0,
  vps_name: '',
  vps_ip: '',
  vps_type: 0,
  vps_hdsize: 0,
  vps_hdfree: 0,
  vps_bits: 0,
  vps_load: 0,
  vps_ram: 0,
  vps_cpu_model: '',
  vps_cpu_mhz: 0,
  vps_location: 1,
  vps_last_update: '',
  vps_raid_building: 0,
  vps_kernel: '',
  vps_available: 0,
  vps_cores: 0,
  vps_iowait: 0,
  vps_raid_status: '',
  vps_mounts: '',
  vps_server_max: 0,
  vps_server_max_slices: 0,
  vps_drive_type: '',
  vps_order: 0,
})

export type VpsHost = ReturnType<typeof emptyHost>

export const emptyAddons = () => ({
  has_cpanel: false,
  has_directadmin: false,
  has_fantastico: false,
  has_softaculous: false,
  has_hdspace: false,
  dedicated_ip: false,
  extra_ips: [] as string[],
  extra_ips6: [] as string[],
  unpaid_ips: [] as string[],
  ips: [] as string[],
  ips6: [] as string[],
  cpanel_id: 0,
  cost: 0,
  ids: [] as number[],
  rdata: [] as unknown[],
})

/** The processor's load over time. */
export interface CpuGraphData {
  labels: string[]
  value: number[]
}

/** A control panel that can be licensed for the server. */
export interface ControlPanelOffer {
  /** What the monthly licence starts from. */
  cost: string
  isSupported: boolean
  /** The licence's type in the order's address. */
  type: string
}

/** What the provider answers of a virtual server beyond what every service has. */
export interface VpsDetails {
  module: string
  os_template: string
  serviceMaster: VpsHost
  serviceAddons: ReturnType<typeof emptyAddons>
  serviceType: ServiceType
  cpu_graph_data: CpuGraphData | null
  token: string
  da_link: string
  sr_link: string
  cp_data: ControlPanelOffer | null
  da_data: ControlPanelOffer | null
  plesk12_data: ControlPanelOffer | null
}

export const ownState = () => ({
  vpsList: [] as VpsRow[],
  module: 'vps',
  osTemplate: '',
  serviceMaster: emptyHost(),
  serviceAddons: emptyAddons(),
  serviceType: emptyServiceType('vps'),
  cpuGraphData: null as CpuGraphData | null,
  token: '',
  daLink: '',
  srLink: '',
  cpData: null as ControlPanelOffer | null,
  daData: null as ControlPanelOffer | null,
  plesk12Data: null as ControlPanelOffer | null,
})
