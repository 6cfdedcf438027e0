/** A certificate, as the provider answers it: one flat record. */
export interface Certificate {
  ssl_id: number
  ssl_order_id: number
  ssl_type: number
  ssl_custid: number
  ssl_invoice: number
  ssl_coupon: number
  ssl_hostname: string
  ssl_currency: string
  ssl_order_date: string
  ssl_status: string
  ssl_firstname: string
  ssl_lastname: string
  ssl_phone: string
  ssl_email: string
  ssl_company: string
  ssl_address: string
  ssl_city: string
  ssl_state: string
  ssl_zip: string
  ssl_country: string
  ssl_department: string
  ssl_extra: string
  ssl_approver_email: string
  ssl_csr: string
  /** Held in memory alone, and shown only when the customer asks for it. */
  ssl_private_key: string
  ssl_x509: string
  ssl_ca_root: string
  ssl_ca_inter: string
}

export const emptyCertificate = (): Certificate => ({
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
  ssl_private_key: '',
  ssl_x509: '',
  ssl_ca_root: '',
  ssl_ca_inter: '',
})

/** The certificate's own fields of an answer; those that it lacks are empty. */
export function certificateOf(answer: object): Certificate {
  const empty = emptyCertificate()
  const known = Object.entries<unknown>(answer as Record<string, unknown>).filter(
    ([field, value]) => field in empty && value !== null,
  )
  return Object.assign(empty, Object.fromEntries(known))
}
