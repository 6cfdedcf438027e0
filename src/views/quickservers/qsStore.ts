import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyQs, own, qsRow } from './qsRecords'

export const useQsStore = defineServiceStore('qs', {
  module: 'quickservers',
  row: qsRow,
  service: emptyQs,
  own,
  ownFields: { osTemplate: 'os_template', serviceOverviewExtra: 'service_overview_extra' },
})
