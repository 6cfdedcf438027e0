import { fromJson, tableOf, type Read } from '@/core/api/readAs'
import type { CartInvoiceRow } from './cartRecord'

/**
 * Open payments, by invoice label. They may still arrive, so their invoices can't be paid again yet. A service's next
 * invoice can have the same label. Therefore, `ids` has all invoices with the label that were unpaid at the time, and
 * `count` says how many of them the payment covers.
 */
export const openPayments = fromJson(
  tableOf({
    /** The payment has succeeded, or the customer has returned from the payment provider's page. */
    isBack: false,
    ids: [0],
    count: 1,
    /** The start time. It distinguishes this payment from others of the same invoices. */
    begunAt: 0,
  }),
)
export type OpenPayments = Read<typeof openPayments>
type OpenPayment = OpenPayments[string]

const idsOf = (label: string, rows: CartInvoiceRow[]) =>
  rows.filter(row => row.service_label === label).map(row => row.invoices_id)

const withoutWhere = (open: OpenPayments, isGone: (label: string, payment: OpenPayment) => boolean) =>
  Object.fromEntries(Object.entries(open).filter(([label, payment]) => !isGone(label, payment)))

export const withoutLabels = (open: OpenPayments, labels: string[]) =>
  withoutWhere(open, label => labels.includes(label))

export const withoutPayment = (open: OpenPayments, begunAt: number) =>
  withoutWhere(open, (_, payment) => payment.begunAt === begunAt)

export function withPayment(
  open: OpenPayments,
  labels: string[],
  unpaid: CartInvoiceRow[],
  { isBack = false, begunAt = Date.now() } = {},
): OpenPayments {
  const added = labels.map(label => {
    const ids = open[label]?.ids ?? idsOf(label, unpaid)
    const count = labels.filter(other => other === label).length
    return [label, { isBack, ids, count, begunAt }] as const
  })
  return { ...open, ...Object.fromEntries(added) }
}

/** Drops payments that have arrived: `count` of their invoices are no longer unpaid, or none with the label is left. */
export const withoutArrived = (open: OpenPayments, unpaid: CartInvoiceRow[]) =>
  withoutWhere(open, (label, { ids, count }) => {
    const left = idsOf(label, unpaid)
    return !left.length || ids.filter(id => !left.includes(id)).length >= count
  })
