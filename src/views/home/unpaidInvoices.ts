import { maybe, must, tableOf, type Read } from '@/core/api/readAs'
import { hasAmount, moneyWith, sumsOf, unpaidInvoice } from '@/core/services/invoices/unpaidSums'

/** What the dashboard reads of the cart. */
export const unpaidInvoices = {
  invrows: must(tableOf(unpaidInvoice)),
  currencySymbol: '',
  prepay: maybe(0),
}

/** The figures of the cart as it opens, ready to be shown. Buying prepaid funds is no debt. */
export function summarize({ invrows, currencySymbol, prepay }: Read<typeof unpaidInvoices>) {
  const debts = Object.values(invrows).filter(({ prepay_invoice }) => !prepay_invoice)
  const known = debts.filter(hasAmount)
  const money = moneyWith(currencySymbol)
  return {
    prepay: money(prepay),
    count: debts.length,
    amount: money(known.length === debts.length ? sumsOf(known).total : undefined),
  }
}
