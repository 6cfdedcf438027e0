import { moduleLinks } from '@/core/services/modules'
import type { InvoiceRow } from '@/views/billing/invoiceStore'
import { recordsOf, type Provider, type Sent, type Session } from '../provider'

/** One invoice of the ledger, paid or not. */
export interface Invoice {
  id: number
  /** The module and the service that it bills. */
  module: string
  service: number
  name: string
  description: string
  amount: number
  date: string
  paidOn?: string
  paymentType?: number
  /** It buys prepaid funds, which other funds can't pay. */
  isForFunds?: boolean
  /** Carries out what it bills. */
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

/** One a month, the oldest first; more than the years can hold begin anew. */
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

/** A session's ledger. Its invoices have ids that no other session has, since panel pages are called without one. */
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
  /** What the service is called. */
  name?: string
  amount: number | string
  description: string
  isForFunds?: boolean
  onPaid?: () => void
}

/** Bills an order; the invoice stands in the cart until it is paid. Answers its id. */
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

/** The invoices of one service, by the address of its module and its id. */
export const invoicesOfService = (session: Session, path: string, id?: string) =>
  ledgerOf(session).invoices.filter(
    ({ module, service }) => moduleLinks(module) === path && String(service) === id,
  )

/** Nobody pays for a service that he has cancelled. */
export function cancelInvoices(session: Session, path: string, id?: string) {
  const cancelled = invoicesOfService(session, path, id).filter(({ paidOn }) => !paidOn)
  const ledger = ledgerOf(session)
  ledger.invoices = ledger.invoices.filter(one => !cancelled.includes(one))
}

/** Finds unpaid invoices by the labels or ids that a payment names. */
export const invoicesOf = (session: Session, labels: string[]) =>
  unpaidOf(session).filter(one => labels.includes(labelOf(one)) || labels.includes(String(one.id)))

/** The funds that pay an invoice: those of its module, and those for all. */
const fundsFor = (session: Session, { module, isForFunds }: Invoice) =>
  isForFunds ? [] : ledgerOf(session).prepays.filter(fund => [module, ''].includes(fund.module))

/** Whether funds cover an invoice. */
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

/** Takes invoices out of the cart, and carries out what they bill. */
export function payInvoices(session: Session, labels: string[], paymentType: number) {
  const paid = invoicesOf(session, labels)
  for (const one of paid) {
    if (paymentType === 10) useFunds(session, one)
    Object.assign(one, { paidOn: today(), paymentType })
    one.onPaid?.()
  }
  return paid
}

/** Whose invoices a panel page is asked about; it is called without a session. */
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
  // Funds are no service that has a page.
  service_id: one.isForFunds ? null : one.service,
  description: one.description,
  amount: `$${one.amount.toFixed(2)}`,
  paid: one.paidOn ? 'Yes' : 'No',
  payment_type: one.paymentType ? (paymentNames[one.paymentType] ?? 'Other') : null,
  payment_type_id: one.paymentType ?? null,
  payment_description: one.paidOn ? `Payment of ${one.date}` : null,
  paid_on: one.paidOn ?? null,
})
