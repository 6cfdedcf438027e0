import { samplesOf } from '../provider'
import type { ServiceRecords, ServiceRow } from '../services'

const domain = (changes: ServiceRow = {}): ServiceRow => ({
  domain_id: 10040,
  domain_hostname: 'sample.example',
  domain_expire_date: '2027-08-14',
  cost: '15.00',
  domain_status: 'active',
  ...changes,
})

const rows = () => [
  domain(),
  domain({ domain_id: 10041, domain_hostname: 'sample-shop.example', domain_expire_date: '2027-02-01' }),
  domain({ domain_id: 10044, domain_hostname: 'kim-sample.example', domain_expire_date: '2027-05-20' }),
  domain({
    domain_id: 10031,
    domain_hostname: 'former.example',
    domain_expire_date: '2026-03-11',
    domain_status: 'expired',
  }),
]

export const services: ServiceRecords = {
  path: 'domains',
  table: {
    id: 'domain_id',
    prefix: 'domain',
    table: 'domains',
    label: 'Domain',
    search: ['domain_id', 'domain_hostname'],
  },
  rowsOf: samplesOf(rows),
}
