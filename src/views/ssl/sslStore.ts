import { must, readAs, readBy } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { clientLink } from '@/core/services/serviceDetails'
import { emptyCertificate } from './certificate'

const certificateRow = {
  ssl_id: must(0),
  ssl_hostname: '',
  ssl_company: '',
  ssl_status: '',
  services_name: '',
}

/** The links of a certificate that the provider sends without any. */
const ownLinks = [
  { ...clientLink, link: 'change_approver_email', icon: 'far fa-envelope' },
  { ...clientLink, link: 'invoices', icon: 'fas fa-file-invoice-dollar' },
  { ...clientLink, link: 'cancel', icon: 'fas fa-ban' },
]
const clientLinks = readBy(links => {
  const given = readAs([clientLink], links)
  return given.length ? given : ownLinks
})

export const useSslStore = defineServiceStore('ssl', {
  module: 'ssl',
  list: 'sslList',
  row: certificateRow,
  service: emptyCertificate,
  flatId: 'ssl_id',
  own: { clientLinks },
})
