import { maybe, readAs, readBy, type Read } from '@/core/api/readAs'

/** Any text, number or yes but none at all and 0. */
const isPaid = readBy(value => Boolean(value) && value !== '0')

/** An amount as the list shows it, where it can also be searched for. */
const amount = readBy<string | undefined>(
  value => readAs(maybe(0), value)?.toFixed(2) ?? readAs(maybe(''), value),
)

/** An invoice of the service, as the provider lists it. What is missing sorts last. */
export const serviceInvoice = {
  invoices_id: maybe(0),
  invoices_date: maybe(''),
  invoices_description: maybe(''),
  invoices_amount: amount,
  invoices_paid: isPaid,
  payment_type_id: '',
  payment_type: maybe(''),
  paid_on: '',
}
export type ServiceInvoice = Read<typeof serviceInvoice>
