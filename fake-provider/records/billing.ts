import { recordsOf, type Session } from '../provider'

export interface UnpaidInvoice {
  invoices_id: number
  service_label: string
  invoices_amount: string
  invoices_module: string
  invoices_service: number
  invoices_description: string
  invoices_date: string
  prepay_invoice?: number
}

export const unpaidInvoice = (changes: Partial<UnpaidInvoice> = {}): UnpaidInvoice => ({
  invoices_id: 20001,
  service_label: 'INV20001',
  invoices_amount: '12.00',
  invoices_module: 'vps',
  invoices_service: 12,
  invoices_description: '(Repeat Invoice: 12) VPS web1.sample.example',
  invoices_date: '2026-12-15',
  ...changes,
})

/** Each session's invoices have ids of their own, since panel pages are called without a session. */
export const unpaidInvoicesOf = recordsOf(({ customer, provider }) => {
  if (customer.isEmpty) return []
  const invoice = (changes: Partial<UnpaidInvoice>) => {
    const id = provider.nextId()
    return unpaidInvoice({ invoices_id: id, service_label: `INV${id}`, ...changes })
  }
  return [
    invoice({}),
    invoice({
      invoices_amount: '15.00',
      invoices_module: 'domains',
      invoices_service: 10041,
      invoices_description: 'Domain renewal sample-shop.example',
      invoices_date: '2026-12-18',
    }),
  ]
})

export interface NewInvoice {
  module: string
  service: number
  amount: string
  description: string
}

/** Bills an order; the invoice stands in the cart until it is paid. Answers its id. */
export function addInvoice(session: Session, { module, service, amount, description }: NewInvoice) {
  const id = session.provider.nextId()
  unpaidInvoicesOf(session).push(
    unpaidInvoice({
      invoices_id: id,
      service_label: `INV${id}`,
      invoices_amount: amount,
      invoices_module: module,
      invoices_service: service,
      invoices_description: description,
    }),
  )
  return id
}
