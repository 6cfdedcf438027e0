import { isRecord } from '@/core/api/answers'
import { anything, maybe, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'
import { hasAmount, unpaidInvoice } from '@/core/services/invoices/unpaidSums'

const invoiceFields = {
  ...unpaidInvoice,
  invoices_id: must(0),
  /** The invoice's name in payments, such as "INV1201" or "SERVICEvps5". */
  service_label: '',
  invoices_module: '',
  invoices_service: 0,
  invoices_description: '',
  invoices_date: '',
  service_status: '',
}

/** An invoice in the cart. Its label or id replaces a missing description. */
const cartInvoice = readBy(value => {
  const { invoices_description, ...invoice } = readAs(invoiceFields, value)
  const name = invoices_description || invoice.service_label || String(invoice.invoices_id)
  return { ...invoice, invoices_description: name }
})
export type CartInvoiceRow = Read<typeof cartInvoice>
export type PayableInvoice = CartInvoiceRow & { invoices_amount: number }

/** Whether the invoice has the amount and label that a payment needs. */
export const isPayable = (row: CartInvoiceRow): row is PayableInvoice =>
  hasAmount(row) && row.service_label !== ''

const paymentMethod = {
  name: '',
  description: '',
  icon: '',
  /** The minimum amount. */
  min: 0,
  available: true,
}

/** Reads currency codes from a list, or from a record that has them as keys or as values. */
const currencyCodes = readBy((value = []) => {
  if (!isRecord(value)) return readAs([''], value)
  const codes = Object.entries(value).map(([name, entry]) => (/^[A-Z]{3}$/.test(name) ? name : entry))
  return readAs([''], codes)
})

/** A dedicated server that an invoice refers to. */
const serverEntry = {
  server_id: must(0),
  server_comment: '',
  server_dedicated_hd1: anything,
  server_dedicated_hd2: anything,
  /** JSON that can list more drives. */
  server_extra: '',
}
export type ServerEntry = Read<typeof serverEntry>

/** The unpaid invoices and the payment methods for them. */
export const cartRecord = {
  invrows: must(tableOf(cartInvoice)),
  currencySymbol: '',
  paymentMethodsData: tableOf(paymentMethod),
  /** Module names, and how many products the customer has in each module. */
  modules: tableOf(''),
  modules_counts: tableOf(0),
  /** The customer's prepaid funds. */
  prepay: maybe(0),
  payssion_min: 0,
  currency_arr: currencyCodes,
  /** How many past days the invoices cover; 0 means all. */
  invoice_days: maybe(0),
  /** Drive types, to which the servers refer by id. */
  hds: [{ id: must(anything), short_desc: must('') }],
  serverInfo: [serverEntry],
}
export type CartRecord = Read<typeof cartRecord>
