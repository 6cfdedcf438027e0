import { must } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyCertificate } from './certificate'

/** A certificate as its list shows it. */
const certificateRow = {
  ssl_id: must(0),
  ssl_hostname: '',
  ssl_company: '',
  ssl_status: '',
  services_name: '',
}
export type CertificateRow = typeof certificateRow

export const useSslStore = defineServiceStore('ssl', {
  module: 'ssl',
  row: certificateRow,
  service: emptyCertificate,
  flatId: 'ssl_id',
})
