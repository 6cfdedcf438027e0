import { samplesOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const website = (changes: ServiceRow = {}): ServiceRow => ({
  website_id: 1008,
  website_hostname: 'blog.sample.example',
  repeat_invoices_cost: '6.00',
  website_username: 'sampleblog',
  website_ip: '198.51.100.8',
  website_status: 'active',
  services_name: 'Web hosting, 10 GB',
  website_comment: '',
  ...changes,
})

const rows = () => [
  website(),
  website({ website_id: 1011, website_hostname: 'shop.sample.example', website_username: 'sampleshop' }),
]

export const services: ServiceRecords = {
  path: 'websites',
  table: {
    id: 'website_id',
    prefix: 'website',
    table: 'websites',
    label: 'Website',
    search: ['website_id', 'website_hostname', 'website_username'],
  },
  rowsOf: samplesOf(rows),
}
