import { maybe, readBy } from '@/core/api/readAs'

/** An unpaid invoice, as far as sums go. */
export const unpaidInvoice = {
  invoices_amount: maybe(0),
  /** Whether it buys prepaid funds: the provider names the field only there. */
  prepay_invoice: readBy(value => value !== undefined && value !== null),
}
type UnpaidInvoice = typeof unpaidInvoice
type KnownInvoice = UnpaidInvoice & { invoices_amount: number }

/** Only what has an amount is summed up: a missing one is no 0. */
export const hasAmount = <Invoice extends UnpaidInvoice>(
  invoice: Invoice,
): invoice is Invoice & KnownInvoice => invoice.invoices_amount !== undefined

const sumOf = (invoices: KnownInvoice[]) =>
  invoices.reduce((sum, { invoices_amount }) => sum + invoices_amount, 0)

/** What invoices cost. Prepaid funds pay for services, but never for more prepaid funds. */
export function sumsOf(invoices: KnownInvoice[], funds = 0) {
  const services = invoices.filter(({ prepay_invoice }) => !prepay_invoice)
  const total = sumOf(invoices)
  const used = Math.min(Math.max(funds, 0), sumOf(services))
  return {
    count: invoices.length,
    buysFunds: services.length < invoices.length,
    total,
    used,
    toBePaid: Math.round((total - used) * 100) / 100,
  }
}

export type Sums = ReturnType<typeof sumsOf>

/** Writes amounts in the currency of a cart, and a dash for one that isn't known. */
export const moneyWith = (currencySymbol: string) => (amount?: number) =>
  amount === undefined ? '–' : currencySymbol + amount.toFixed(2)
