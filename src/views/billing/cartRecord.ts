import { isRecord } from '@/core/api/answers'
import { anything, maybe, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'
import { hasAmount, unpaidInvoice } from '@/core/services/invoices/unpaidSums'

const invoiceFields = {
  ...unpaidInvoice,
  invoices_id: must(0),
  /** What payments name the invoice by. */
  service_label: '',
  invoices_module: '',
  invoices_service: 0,
  invoices_description: '',
  invoices_date: '',
  service_status: '',
}

/** An invoice without a description goes by its label or its id. */
const cartInvoice = readBy(value => {
  const { invoices_description, ...invoice } = readAs(invoiceFields, value)
  const name = invoices_description || invoice.service_label || String(invoice.invoices_id)
  return { ...invoice, invoices_description: name }
})
export type CartInvoiceRow = Read<typeof cartInvoice>
export type PayableInvoice = CartInvoiceRow & { invoices_amount: number }

/** Whether all is known that a payment needs. */
export const isPayable = (row: CartInvoiceRow): row is PayableInvoice =>
  hasAmount(row) && row.service_label !== ''

const paymentMethod = {
  name: '',
  description: '',
  icon: '',
  /** The least amount that it takes. */
  min: 0,
  available: true,
}

/** In a list, or each beside its name or sign. */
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
  /** JSON, which may list further drives. */
  server_extra: '',
}
export type ServerEntry = Read<typeof serverEntry>

/** The unpaid invoices, and how they can be paid. */
export const cartRecord = {
  invrows: must(tableOf(cartInvoice)),
  currencySymbol: '',
  paymentMethodsData: tableOf(paymentMethod),
  /** Names of the modules, and how many products the customer has of each. */
  modules: tableOf(''),
  modules_counts: tableOf(0),
  /** The prepaid funds. */
  prepay: maybe(0),
  /** What Payssion takes at least. */
  payssion_min: 0,
  currency_arr: currencyCodes,
  /** Of how many past days these are the invoices; 0 stands for all. */
  invoice_days: maybe(0),
  /** The types of a server's drives. */
  hds: [{ id: must(anything), short_desc: must('') }],
  serverInfo: [serverEntry],
}
export type CartRecord = Read<typeof cartRecord>
