import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyVps, ownState } from './vpsRecords'

export const useVpsStore = defineServiceStore('vps', {
  module: 'vps',
  list: 'vpsList',
  emptyRow: emptyVps,
  billingDetails: {
    service_currency: '',
    service_currency_symbol: '',
    service_cost_info: '',
    service_coupon: undefined,
    service_extra: {},
  },
  serviceExtra: () => ({}),
  own: ownState,
  ownFields: {
    module: 'module',
    osTemplate: 'os_template',
    serviceMaster: 'serviceMaster',
    serviceAddons: 'serviceAddons',
    serviceType: 'serviceType',
    cpuGraphData: 'cpu_graph_data',
    token: 'token',
    daLink: 'da_link',
    srLink: 'sr_link',
    cpData: 'cp_data',
    daData: 'da_data',
    plesk12Data: 'plesk12_data',
  },
})
