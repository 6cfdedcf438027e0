import { maybe, readAs, readBy, type Read } from '@/core/api/readAs'

/** Any value means "paid", except `false`, 0 and an empty one. */
const isPaid = readBy(value => Boolean(value) && value !== '0')

/** Reads an amount as the text in the list, such as "5.00", so that the search finds it. */
const amount = readBy<string | undefined>(
  value => readAs(maybe(0), value)?.toFixed(2) ?? readAs(maybe(''), value),
)

/** An invoice in the list of a service. Missing values are `undefined`, which sorts last. */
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
