import { moduleLinks } from '@/core/services/modules'
import type { InvoiceRow } from '@/views/billing/invoiceStore'
import { recordsOf, type Provider, type Sent, type Session } from '../provider'

export interface Invoice {
  id: number
  /** The module and the id of the billed service. */
  module: string
  service: number
  name: string
  description: string
  amount: number
  date: string
  paidOn?: string
  paymentType?: number
  /** The invoice is for prepaid funds, so it can't be paid with prepaid funds. */
  isForFunds?: boolean
  /** Delivers what the invoice bills. */
  onPaid?: () => void
}

export interface Prepay {
  id: number
  module: string
  remaining: number
  isAutomatic: boolean
  history: { history_id: number; history_timestamp_disp: string; desc: string; amt_used: string }[]
}

interface Ledger {
  invoices: Invoice[]
  prepays: Prepay[]
}

export const invoice = (changes: Partial<Invoice> = {}): Invoice => ({
  id: 20001,
  module: 'vps',
  service: 12,
  name: 'web1.sample.example',
  description: '(Repeat Invoice: 12) KVM Linux',
  amount: 20,
  date: '2026-12-15',
  ...changes,
})

export const prepay = (changes: Partial<Prepay> = {}): Prepay => ({
  id: 301,
  module: '',
  remaining: 42.5,
  isAutomatic: true,
  history: [
    {
      history_id: 1,
      history_timestamp_disp: '2026-11-01 09:12',
      desc: 'Used on an invoice',
      amt_used: '$7.50',
    },
  ],
  ...changes,
})

const today = () => new Date().toISOString().slice(0, 10)

/** Creates one paid invoice a month, oldest first. With more than 96 invoices, the same 8 years repeat. */
const paidInvoices = (nextId: () => number, count: number) =>
  Array.from({ length: count }, (_, position) => {
    const monthsAgo = (count - 1 - position) % 96
    const date = new Date(Date.UTC(2026, 10 - monthsAgo, 1)).toISOString().slice(0, 10)
    return invoice({
      id: nextId(),
      date,
      amount: 10 + (position % 30),
      paidOn: date,
      paymentType: position % 2 ? 1 : 2,
    })
  })

/** Invoice ids are unique across all sessions, because requests to the payment pages name only the invoices. */
export const ledgerOf = recordsOf(({ customer, provider: { nextId } }): Ledger => {
  if (customer.isEmpty) return { invoices: [], prepays: [] }
  return {
    invoices: [
      ...paidInvoices(nextId, customer.hasThousands ? 5000 : 18),
      invoice({ id: nextId() }),
      invoice({
        id: nextId(),
        module: 'domains',
        service: 10041,
        name: 'sample-shop.example',
        description: 'Domain renewal',
        amount: 15,
        date: '2026-12-18',
      }),
      invoice({
        id: nextId(),
        module: 'servers',
        service: 4003,
        name: 'metal1.sample.example',
        description: '(Repeat Invoice: 4003) Dedicated server',
        amount: 149,
        date: '2026-12-20',
      }),
    ],
    prepays: [prepay(), prepay({ id: 302, module: 'vps', remaining: 12, isAutomatic: false, history: [] })],
  }
})

export interface NewInvoice {
  module: string
  service: number
  /** The name of the billed service. */
  name?: string
  amount: number | string
  description: string
  isForFunds?: boolean
  onPaid?: () => void
}

/** Adds an invoice, which is in the cart until it is paid. Returns its id. */
export function addInvoice(session: Session, { amount, name = '', ...more }: NewInvoice) {
  const { invoices } = ledgerOf(session)
  const id = session.provider.nextId()
  invoices.push(invoice({ ...more, id, name, amount: Number(amount), date: today() }))
  return id
}

export const labelOf = ({ id }: Invoice) => `INV${id}`
export const unpaidOf = (session: Session) => ledgerOf(session).invoices.filter(({ paidOn }) => !paidOn)
export const fundsOf = (session: Session) =>
  ledgerOf(session).prepays.reduce((sum, { remaining }) => sum + remaining, 0)

/** Returns the invoices of one service, by its module's path and its id. */
export const invoicesOfService = (session: Session, path: string, id?: string) =>
  ledgerOf(session).invoices.filter(
    ({ module, service }) => moduleLinks(module) === path && String(service) === id,
  )

/** Deletes the unpaid invoices of a cancelled service. */
export function cancelInvoices(session: Session, path: string, id?: string) {
  const cancelled = invoicesOfService(session, path, id).filter(({ paidOn }) => !paidOn)
  const ledger = ledgerOf(session)
  ledger.invoices = ledger.invoices.filter(one => !cancelled.includes(one))
}

/** Returns the unpaid invoices with these labels or ids. */
export const invoicesOf = (session: Session, labels: string[]) =>
  unpaidOf(session).filter(one => labels.includes(labelOf(one)) || labels.includes(String(one.id)))

/** Returns the funds that can pay an invoice: those for its module, and those for all modules. */
const fundsFor = (session: Session, { module, isForFunds }: Invoice) =>
  isForFunds ? [] : ledgerOf(session).prepays.filter(fund => [module, ''].includes(fund.module))

/** Whether the customer has enough prepaid funds for an invoice. */
export const isCovered = (session: Session, one: Invoice) =>
  fundsFor(session, one).reduce((sum, { remaining }) => sum + remaining, 0) >= one.amount

function useFunds(session: Session, one: Invoice) {
  let owed = one.amount
  for (const fund of fundsFor(session, one)) {
    const used = Math.min(fund.remaining, owed)
    if (!used) continue
    fund.remaining -= used
    owed -= used
    fund.history.unshift({
      history_id: session.provider.nextId(),
      history_timestamp_disp: today(),
      desc: 'Used on an invoice',
      amt_used: `$${used.toFixed(2)}`,
    })
  }
}

/** Marks invoices as paid and delivers what they bill. */
export function payInvoices(session: Session, labels: string[], paymentType: number) {
  const paid = invoicesOf(session, labels)
  for (const one of paid) {
    if (paymentType === 10) useFunds(session, one)
    Object.assign(one, { paidOn: today(), paymentType })
    one.onPaid?.()
  }
  return paid
}

/** Returns the session with these unpaid invoices. Requests to the payment pages name only the invoices. */
export const sessionOfInvoices = ({ sessions }: Provider, labels: string[]) =>
  [...sessions.values()].find(session => invoicesOf(session, labels).length)

const paymentNames: Record<number, string | undefined> = {
  1: 'PayPal',
  2: 'Credit Card',
  10: 'Prepaid Funds',
}

export const invoiceRow = (one: Invoice): Sent<InvoiceRow> => ({
  id: one.id,
  date: one.date,
  date_raw: one.date,
  module: one.isForFunds ? null : one.module,
  service: one.name,
  // Prepaid funds aren't a service, so there is no service page to link to.
  service_id: one.isForFunds ? null : one.service,
  description: one.description,
  amount: `$${one.amount.toFixed(2)}`,
  paid: one.paidOn ? 'Yes' : 'No',
  payment_type: one.paymentType ? (paymentNames[one.paymentType] ?? 'Other') : null,
  payment_type_id: one.paymentType ?? null,
  payment_description: one.paidOn ? `Payment of ${one.date}` : null,
  paid_on: one.paidOn ?? null,
})
