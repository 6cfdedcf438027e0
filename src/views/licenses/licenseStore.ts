import { isYes } from '@/core/api/answers'
import { must, readAs, readBy, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'

/** The provider sends a word, a boolean, 0 or 1. */
const yesOrNo = readBy((value): string => {
  if (isYes(value)) return 'Yes'
  return value === false || String(value) === '0' ? 'No' : readAs('', value)
})

const licenseRow = {
  license_id: must(0),
  license_hostname: '',
  license_ip: '',
  license_status: '',
  services_name: '',
  cost: '',
  invoices_paid: yesOrNo,
  invoices_date: '',
}
export type LicenseRow = Read<typeof licenseRow>

const license = { license_id: 0, license_hostname: '', license_ip: '', license_key: '', license_status: '' }
export type License = Read<typeof license>

export const useLicenseStore = defineServiceStore('license', {
  module: 'licenses',
  list: 'licenseList',
  row: licenseRow,
  service: license,
})
