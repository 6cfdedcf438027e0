import type { Read } from '@/core/api/readAs'

/** A certificate as the provider sends it, in one flat record. */
export const emptyCertificate = {
  ssl_id: 0,
  ssl_order_id: 0,
  ssl_type: 0,
  ssl_custid: 0,
  ssl_invoice: 0,
  ssl_coupon: 0,
  ssl_hostname: '',
  ssl_currency: '',
  ssl_order_date: '',
  ssl_status: '',
  ssl_firstname: '',
  ssl_lastname: '',
  ssl_phone: '',
  ssl_email: '',
  ssl_company: '',
  ssl_address: '',
  ssl_city: '',
  ssl_state: '',
  ssl_zip: '',
  ssl_country: '',
  ssl_department: '',
  ssl_extra: '',
  ssl_approver_email: '',
  ssl_csr: '',
  /** Never stored in the browser, and shown only when the customer asks for it. */
  ssl_private_key: '',
  ssl_x509: '',
  ssl_ca_root: '',
  ssl_ca_inter: '',
}
export type Certificate = Read<typeof emptyCertificate>
