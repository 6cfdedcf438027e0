import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyVps, own, vpsRow } from './vpsRecords'

export const useVpsStore = defineServiceStore('vps', {
  module: 'vps',
  list: 'vpsList',
  row: vpsRow,
  service: emptyVps,
  own,
  ownFields: {
    osTemplate: 'os_template',
    cpuGraphData: 'cpu_graph_data',
    daLink: 'da_link',
    srLink: 'sr_link',
    cpData: 'cp_data',
    daData: 'da_data',
    plesk12Data: 'plesk12_data',
  },
  initial: { serviceExtra: {} },
})
