import { maybe, must, readBy } from '@/core/api/readAs'

/** Any text, number or yes but none at all and 0. */
const isPaid = readBy(value => Boolean(value) && value !== '0')

/** An invoice of the service, as the provider lists it. */
export const serviceInvoice = {
  invoices_id: must(0),
  invoices_date: '',
  invoices_description: '',
  invoices_amount: maybe(0),
  invoices_paid: isPaid,
  payment_type_id: '',
  payment_type: '',
  paid_on: '',
}
export type ServiceInvoice = typeof serviceInvoice
