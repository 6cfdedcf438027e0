import { maybe, readBy, type Read } from '@/core/api/readAs'

/** The fields of an unpaid invoice that are needed to add up invoices. */
export const unpaidInvoice = {
  invoices_amount: maybe(0),
  /** Whether the invoice buys prepaid funds. Only such invoices have this field. */
  prepay_invoice: readBy(value => value !== undefined && value !== null),
}
type UnpaidInvoice = Read<typeof unpaidInvoice>
type KnownInvoice = UnpaidInvoice & { invoices_amount: number }

/** Whether an invoice can be added up. A missing amount is unknown, not 0. */
export const hasAmount = <Invoice extends UnpaidInvoice>(
  invoice: Invoice,
): invoice is Invoice & KnownInvoice => invoice.invoices_amount !== undefined

/**
 * Returns the number and total of some invoices, and whether any of them buys prepaid funds. Existing funds aren't
 * deducted: most of them pay for only one kind of service, or only on request, and any amount that they don't cover
 * would stay unpaid.
 */
export const sumsOf = (invoices: KnownInvoice[]) => ({
  count: invoices.length,
  buysFunds: invoices.some(({ prepay_invoice }) => prepay_invoice),
  total: Math.round(invoices.reduce((sum, { invoices_amount }) => sum + invoices_amount, 0) * 100) / 100,
})

export type Sums = ReturnType<typeof sumsOf>

/** Returns a function that formats amounts in a currency, and an unknown amount as a dash. */
export const moneyWith = (currencySymbol: string) => (amount?: number) =>
  amount === undefined ? '–' : currencySymbol + amount.toFixed(2)
