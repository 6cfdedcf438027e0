import { must, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyLines, initialBilling } from '@/core/services/serviceDetails'

const websiteRow = {
  website_id: must(0),
  website_hostname: '',
  repeat_invoices_cost: '',
  website_status: '',
  services_name: '',
  website_comment: '',
}
export type WebsiteRow = Read<typeof websiteRow>

export const emptyWebsite = {
  website_id: 0,
  website_server: 0,
  website_type: 0,
  website_custid: 0,
  website_invoice: 0,
  website_coupon: 0,
  website_order_date: '',
  website_ip: '',
  website_status: '',
  website_hostname: '',
  website_comment: '',
  website_username: '',
  website_server_status: '',
  website_currency: 'USD',
  website_extra: '[]',
}
export type Website = Read<typeof emptyWebsite>

/** The server that hosts the web site. */
export const emptyHost = {
  website_id: 0,
  website_type: 0,
  website_available: 1,
  website_hdsize: 0,
  website_hdfree: 0,
  website_load: 0,
  website_max_sites: 300,
  website_order: 0,
  website_name: '',
  website_ip: '',
  website_last_update: '',
  website_partitions: '',
  website_dns1: '',
  website_dns2: '',
}

export const useWebsiteStore = defineServiceStore('website', {
  module: 'webhosting',
  list: 'websiteList',
  row: websiteRow,
  service: emptyWebsite,
  own: { serviceMaster: emptyHost },
  initial: {
    ...initialBilling,
    extraInfoTables: {
      links: emptyLines('External Links'),
      preview: emptyLines('Website Preview'),
      dns: emptyLines('Default DNS Servers'),
    },
  },
})
