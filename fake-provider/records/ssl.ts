import { emptyCertificate } from '@/views/ssl/certificate'
import { samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

const block = (name: string, text: string) =>
  `-----BEGIN ${name}-----\n${btoa(text.repeat(6)).replace(/(.{64})/g, '$1\n')}\n-----END ${name}-----`

export const certificate = (changes: object = {}) => ({
  ...emptyCertificate,
  ssl_id: 3005,
  ssl_order_id: 778201,
  ssl_hostname: 'shop.sample.example',
  ssl_company: 'Sample Ltd',
  ssl_order_date: '2026-03-02',
  ssl_approver_email: 'hostmaster@sample.example',
  ssl_status: 'active',
  ssl_csr: block('CERTIFICATE REQUEST', 'A request of the fake provider. '),
  ssl_x509: block('CERTIFICATE', 'A certificate of the fake provider. '),
  ssl_ca_inter: block('CERTIFICATE', 'An authority of the fake provider. '),
  ssl_ca_root: block('CERTIFICATE', 'The root of that authority. '),
  ssl_private_key: block('PRIVATE KEY', 'No key of anybody. '),
  services_name: 'Domain certificate',
  ssl_cost: '29.00',
  ...changes,
})

type CertificateRecord = ReturnType<typeof certificate>

export const services: ServiceRecords<CertificateRecord> = {
  path: 'ssl',
  table: {
    id: 'ssl_id',
    prefix: 'ssl',
    table: 'ssl_certs',
    label: 'SSL',
    search: ['ssl_id', 'ssl_hostname'],
  },
  rowsOf: samplesOf(() => [
    certificate(),
    certificate({
      ssl_id: 3002,
      ssl_order_id: 601377,
      ssl_hostname: 'mail.sample.example',
      ssl_order_date: '2025-08-19',
    }),
  ]),
  unpaid: { ssl_x509: '', ssl_ca_inter: '', ssl_ca_root: '' },
}
