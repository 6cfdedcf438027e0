/** An unpaid invoice, as far as sums go. The provider writes numbers as such or as texts. */
export interface UnpaidInvoice {
  invoices_amount: number | string
  /** Present only where it buys prepaid funds. */
  prepay_invoice?: unknown
}

export const buysFunds = ({ prepay_invoice }: UnpaidInvoice) => prepay_invoice !== undefined

const sumOf = (invoices: UnpaidInvoice[]) =>
  invoices.reduce((sum, { invoices_amount }) => sum + Number(invoices_amount), 0)

/** What invoices cost. Prepaid funds pay for services, but never for more prepaid funds. */
export function sumsOf(invoices: UnpaidInvoice[], funds: number) {
  const total = sumOf(invoices)
  const used = Math.min(Math.max(funds, 0), sumOf(invoices.filter(one => !buysFunds(one))))
  return { count: invoices.length, total, used, toBePaid: Math.round((total - used) * 100) / 100 }
}

export type Sums = ReturnType<typeof sumsOf>

/** Writes amounts in the currency of a cart. */
export const moneyWith = (currencySymbol: string) => (amount: number | string) =>
  currencySymbol + Number(amount).toFixed(2)
