import type { License, LicenseRow } from '@/views/licenses/licenseStore'
import { samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

export type LicenseRecord = License & LicenseRow & { license_os: string }

export const license = (changes: Partial<LicenseRecord> = {}): LicenseRecord => ({
  license_id: 5012,
  license_hostname: 'web1.sample.example',
  license_ip: '203.0.113.12',
  license_key: 'LIC-7F3A-91C2-44B0',
  license_os: 'linux',
  services_name: 'Control panel, 30 domains',
  cost: '19.00',
  license_status: 'active',
  invoices_paid: 'Yes',
  invoices_date: '2026-12-01',
  ...changes,
})

export const services: ServiceRecords<LicenseRecord> = {
  path: 'licenses',
  table: {
    id: 'license_id',
    prefix: 'license',
    table: 'licenses',
    label: 'License',
    search: ['license_id', 'license_ip', 'license_hostname'],
  },
  rowsOf: samplesOf(() => [license()]),
  unpaid: { license_key: '', invoices_paid: 'No' },
}
