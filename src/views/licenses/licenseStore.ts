import { defineServiceStore } from '@/core/services/defineServiceStore'

/** A licence as its list shows it. */
export interface LicenseRow {
  license_id: number
  license_hostname: string
  license_ip: string
  license_status: string
  services_name: string
  cost: string
  invoices_paid: string
  invoices_date: string
}

export interface License {
  license_id: number
  license_hostname: string
  license_ip: string
  license_key: string
  license_status: string
}

export const useLicenseStore = defineServiceStore('license', {
  module: 'licenses',
  emptyRow: (): License => ({
    license_id: 0,
    license_hostname: '',
    license_ip: '',
    license_key: '',
    license_status: '',
  }),
  list: 'licenseList',
  own: () => ({ licenseList: [] as LicenseRow[] }),
})
