import { fromJson, inOrder, maybe, must, type Read } from '@/core/api/readAs'
import { serviceType } from '@/core/services/serviceDetails'

export const vpsRow = {
  vps_id: must(0),
  /** The host server's name. */
  vps_name: '',
  repeat_invoices_cost: '',
  vps_hostname: '',
  vps_ip: '',
  vps_status: '',
  services_name: '',
  vps_comment: '',
}
export type VpsRow = Read<typeof vpsRow>

export const emptyVps = {
  vps_comment: '',
  vps_coupon: 0,
  vps_currency: 'USD',
  vps_custid: 0,
  vps_diskmax: maybe(0),
  vps_diskused: maybe(0),
  vps_extra: '',
  vps_hostname: '',
  vps_id: 0,
  vps_invoice: 0,
  vps_ip: '',
  vps_ipv6: '',
  vps_location: 1,
  vps_mac: '',
  vps_order_date: '',
  vps_os: '',
  vps_platform: 'kvm',
  vps_rootpass: '',
  vps_server: 0,
  /** The power state. */
  vps_server_status: '',
  vps_slices: maybe(0),
  vps_status: '',
  vps_type: 0,
  vps_version: '',
  vps_vnc: '',
  vps_vnc_port: maybe(0),
  vps_vzid: '',
}
export type Vps = Read<typeof emptyVps>

export const emptyHost = {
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
}

export const emptyAddons = {
  has_cpanel: false,
  has_directadmin: false,
  has_fantastico: false,
  has_softaculous: false,
  has_hdspace: false,
  dedicated_ip: false,
  extra_ips: [''],
  extra_ips6: [''],
  unpaid_ips: [''],
  ips: [''],
  ips6: [''],
  cpanel_id: 0,
  cost: 0,
  ids: [0],
}

/** A control panel that can be licensed for the server. */
const controlPanel = {
  /** The lowest monthly price of a licence. */
  cost: '',
  isSupported: false,
  /** The licence type in the URL of the licence order. */
  type: must(''),
}
export type ControlPanelOffer = Read<typeof controlPanel>

/** The fields of the response besides those that every kind of service has. */
export const own = {
  module: 'vps',
  osTemplate: '',
  serviceMaster: emptyHost,
  serviceAddons: emptyAddons,
  serviceType,
  /** The CPU usage over time. */
  cpuGraphData: maybe(fromJson({ labels: inOrder(''), value: inOrder(0) })),
  token: '',
  daLink: '',
  srLink: '',
  cpData: maybe(controlPanel),
  daData: maybe(controlPanel),
  plesk12Data: maybe(controlPanel),
}
