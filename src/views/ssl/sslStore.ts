import { asRecord } from '@/core/api/answers'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import type { ServiceDetails } from '@/core/services/serviceDetails'
import { certificateOf, emptyCertificate, type Certificate } from './certificate'

/** A certificate as its list shows it. */
export type CertificateRow = Pick<Certificate, 'ssl_id' | 'ssl_hostname' | 'ssl_company' | 'ssl_status'> & {
  services_name: string
}

/** The provider answers a certificate's fields beside the parts that every service has. */
export type CertificateAnswer = Certificate &
  Pick<ServiceDetails<Certificate>, 'package' | 'billingDetails' | 'client_links'>

export const useSslStore = defineServiceStore('ssl', {
  module: 'ssl',
  emptyRow: emptyCertificate,
  list: 'sslList',
  own: () => ({ sslList: [] as CertificateRow[] }),
  read: (answer: CertificateAnswer) => ({
    ...asRecord(answer, 'ssl_id'),
    serviceInfo: certificateOf(answer),
  }),
})
