import { maybe, readBy, type Read } from '@/core/api/readAs'

/** An unpaid invoice, as far as sums go. */
export const unpaidInvoice = {
  invoices_amount: maybe(0),
  /** Whether it buys prepaid funds: the provider names the field only there. */
  prepay_invoice: readBy(value => value !== undefined && value !== null),
}
type UnpaidInvoice = Read<typeof unpaidInvoice>
type KnownInvoice = UnpaidInvoice & { invoices_amount: number }

/** Only what has an amount is summed up: a missing one is no 0. */
export const hasAmount = <Invoice extends UnpaidInvoice>(
  invoice: Invoice,
): invoice is Invoice & KnownInvoice => invoice.invoices_amount !== undefined

/**
 * What invoices cost. Prepaid funds don't lower it: most pay for one kind of service alone, or only when they are asked
 * to, and what they left open would stay unpaid.
 */
export const sumsOf = (invoices: KnownInvoice[]) => ({
  count: invoices.length,
  buysFunds: invoices.some(({ prepay_invoice }) => prepay_invoice),
  total: Math.round(invoices.reduce((sum, { invoices_amount }) => sum + invoices_amount, 0) * 100) / 100,
})

export type Sums = ReturnType<typeof sumsOf>

/** Writes amounts in the currency of a cart, and a dash for one that isn't known. */
export const moneyWith = (currencySymbol: string) => (amount?: number) =>
  amount === undefined ? '–' : currencySymbol + amount.toFixed(2)
