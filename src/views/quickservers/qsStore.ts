import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyQs, ownState } from './qsRecords'

export const useQsStore = defineServiceStore('qs', {
  module: 'quickservers',
  list: 'qsList',
  emptyRow: emptyQs,
  billingDetails: { service_extra: undefined, service_module: 'quickservers' },
  serviceExtra: () => ({ platform: 'kvm', spice: 0 }),
  extraInfoTables: () => ({
    ip_info: { title: 'IP Information', rows: [] },
    addons: { title: 'Addons', rows: [] },
  }),
  own: ownState,
  ownFields: {
    serviceMaster: 'serviceMaster',
    osTemplate: 'os_template',
    cpu_graph_data: 'cpu_graph_data',
    bandwidth_xaxis: 'bandwidth_xaxis',
    bandwidth_yaxis: 'bandwidth_yaxis',
    token: 'token',
    service_disk_used: 'service_disk_used',
    service_disk_total: 'service_disk_total',
    disk_percentage: 'disk_percentage',
    memory: 'memory',
    hdd: 'hdd',
    serviceOverviewExtra: 'service_overview_extra',
  },
})
