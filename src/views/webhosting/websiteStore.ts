import { defineServiceStore } from '@/core/services/defineServiceStore'

/** A web site as its list shows it. */
export interface WebsiteRow {
  website_id: number
  website_hostname: string
  repeat_invoices_cost: string
  website_status: string
  services_name: string
  website_comment: string
}

export const emptyWebsite = () => ({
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
})

/** The server that hosts it. */
export const emptyHost = () => ({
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
})

export type Website = ReturnType<typeof emptyWebsite>
export type WebsiteHost = ReturnType<typeof emptyHost>

export const useWebsiteStore = defineServiceStore('website', {
  module: 'webhosting',
  emptyRow: emptyWebsite,
  extraInfoTables: () => ({
    links: { title: 'External Links', rows: [] },
    preview: { title: 'Website Preview', rows: [] },
    dns: { title: 'Default DNS Servers', rows: [] },
  }),
  list: 'websiteList',
  own: () => ({ websiteList: [] as WebsiteRow[], serviceMaster: emptyHost() }),
  ownFields: { serviceMaster: 'serviceMaster' },
})
