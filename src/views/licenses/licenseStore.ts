import { must } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { initialBilling } from '@/core/services/serviceDetails'

/** A licence as its list shows it. */
const licenseRow = {
  license_id: must(0),
  license_hostname: '',
  license_ip: '',
  license_status: '',
  services_name: '',
  cost: '',
  invoices_paid: '',
  invoices_date: '',
}
export type LicenseRow = typeof licenseRow

const license = { license_id: 0, license_hostname: '', license_ip: '', license_key: '', license_status: '' }
export type License = typeof license

export const useLicenseStore = defineServiceStore('license', {
  module: 'licenses',
  list: 'licenseList',
  row: licenseRow,
  service: license,
  initial: initialBilling,
})
