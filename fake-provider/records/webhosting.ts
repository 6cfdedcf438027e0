import { emptyWebsite, type Website, type WebsiteRow } from '@/views/webhosting/websiteStore'
import { samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

export type WebsiteRecord = Website & WebsiteRow

export const website = (changes: Partial<WebsiteRecord> = {}): WebsiteRecord => ({
  ...emptyWebsite,
  website_id: 1008,
  website_hostname: 'blog.sample.example',
  repeat_invoices_cost: '6.00',
  website_username: 'sampleblog',
  website_ip: '198.51.100.8',
  website_status: 'active',
  services_name: 'Web hosting, 10 GB',
  ...changes,
})

export const services: ServiceRecords<WebsiteRecord> = {
  path: 'websites',
  table: {
    id: 'website_id',
    prefix: 'website',
    table: 'websites',
    label: 'Website',
    search: ['website_id', 'website_hostname', 'website_username'],
  },
  rowsOf: samplesOf(() => [
    website(),
    website({ website_id: 1011, website_hostname: 'shop.sample.example', website_username: 'sampleshop' }),
  ]),
  unpaid: { website_ip: '', website_username: '' },
}
