import { maybe, must, type Read } from '@/core/api/readAs'

/** A row of the list of rapid-deploy servers. */
export const qsRow = {
  qs_id: must(0),
  qs_name: '',
  cost: '',
  qs_hostname: '',
  qs_status: '',
  qs_comment: '',
}
export type QsRow = Read<typeof qsRow>

export const emptyQs = {
  qs_id: 0,
  qs_custid: 0,
  qs_server: 0,
  qs_ip: '',
  qs_ipv6: '',
  qs_vzid: '',
  qs_currency: 'USD',
  qs_type: 0,
  qs_order_date: '',
  qs_status: '',
  qs_invoice: 0,
  qs_coupon: 0,
  qs_extra: '',
  qs_hostname: '',
  /** The power state. */
  qs_server_status: '',
  qs_comment: '',
  qs_slices: '0',
  qs_vnc: '',
  qs_vnc_port: maybe(0),
  qs_rootpass: '',
  qs_mac: '',
  qs_os: '',
  qs_version: '64',
  qs_location: '1',
  qs_platform: '',
}
export type Qs = Read<typeof emptyQs>

export const emptyQsHost = {
  qs_id: 0,
  qs_name: '',
  qs_ip: '',
  qs_type: 0,
  qs_hdsize: 0,
  qs_hdfree: 0,
  qs_bits: 64,
  qs_load: 0,
  qs_ram: 0,
  qs_cpu_model: '',
  qs_cpu_mhz: 0,
  qs_location: 1,
  qs_available: 0,
  qs_cost: 0,
  qs_last_update: '',
  qs_cores: 0,
  qs_iowait: 0,
  qs_raid_status: '',
  qs_mounts: '',
  qs_drive_type: '',
  qs_order: 0,
  qs_raid_building: 0,
  qs_kernel: '',
  qs_ioping: 0,
  qs_speed: 1000,
  qs_distro: '',
  qs_distro_version: '',
  qs_bytes_sec_in: 0,
  qs_bytes_sec_out: 0,
  qs_packets_sec_in: 0,
  qs_packets_sec_out: 0,
  qs_last_install_time: '',
  qs_partitions: '',
  qs_cpu_flags: '',
}

/** The store's fields besides those that every kind of service has. Chart data is JSON text. */
export const own = {
  serviceMaster: emptyQsHost,
  osTemplate: '',
  cpu_graph_data: JSON.stringify({ labels: [], value: [] }),
  bandwidth_xaxis: '[]',
  bandwidth_yaxis: '[]',
  token: '%3Ftoken%',
  // Sizes are texts such as "80.00 GB".
  service_disk_used: '',
  service_disk_total: '',
  disk_percentage: maybe(0),
  memory: '',
  hdd: '',
  serviceOverviewExtra: { spice_information: '' },
}
