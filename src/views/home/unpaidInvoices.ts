/** What the dashboard reads of the cart. */
export interface UnpaidInvoices {
  invrows: Record<string, { invoices_amount: number | string; prepay_invoice?: unknown }>
  currencySymbol: string
  prepay: number | string
}

/** The figures of the cart, ready to be shown. Buying prepaid funds is no debt. */
export function summarize({ invrows, currencySymbol, prepay }: UnpaidInvoices) {
  const debts = Object.values(invrows).filter(({ prepay_invoice }) => prepay_invoice === undefined)
  const sum = debts.reduce((total, { invoices_amount }) => total + Number(invoices_amount), 0)
  const money = (amount: number | string) => currencySymbol + Number(amount).toFixed(2)
  return { prepay: money(prepay), count: debts.length, amount: money(sum) }
}
