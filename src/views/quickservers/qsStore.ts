import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyLines, initialBilling } from '@/core/services/serviceDetails'
import { emptyQs, own, qsRow } from './qsRecords'

export const useQsStore = defineServiceStore('qs', {
  module: 'quickservers',
  list: 'qsList',
  row: qsRow,
  service: emptyQs,
  own,
  ownFields: { osTemplate: 'os_template', serviceOverviewExtra: 'service_overview_extra' },
  initial: {
    billingDetails: {
      ...initialBilling.billingDetails,
      service_extra: undefined,
      service_module: 'quickservers',
    },
    serviceExtra: { platform: 'kvm', spice: 0 },
    extraInfoTables: { ip_info: emptyLines('IP Information'), addons: emptyLines('Addons') },
  },
})
