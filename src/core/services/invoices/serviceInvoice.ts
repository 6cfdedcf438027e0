/** An invoice of the service, as the provider lists it. */
export interface ServiceInvoice {
  invoices_id: number
  invoices_date: string
  invoices_description: string
  invoices_amount: string
  invoices_paid: number | string
  payment_type_id?: number | string | null
  payment_type?: string | null
  paid_on?: string | null
}
