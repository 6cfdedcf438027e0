import { buysFunds, moneyWith, sumsOf, type UnpaidInvoice } from '@/core/services/invoices/unpaidSums'

/** What the dashboard reads of the cart. */
export interface UnpaidInvoices {
  invrows: Record<string, UnpaidInvoice>
  currencySymbol: string
  prepay: number | string
}

/** The figures of the cart as it opens, ready to be shown. Buying prepaid funds is no debt. */
export function summarize({ invrows, currencySymbol, prepay }: UnpaidInvoices) {
  const debts = Object.values(invrows).filter(row => !buysFunds(row))
  const { count, toBePaid } = sumsOf(debts, Number(prepay))
  const money = moneyWith(currencySymbol)
  return { prepay: money(prepay), count, amount: money(toBePaid) }
}
