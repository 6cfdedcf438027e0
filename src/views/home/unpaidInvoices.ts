import { maybe, must, tableOf, type Read } from '@/core/api/readAs'
import { hasAmount, moneyWith, sumsOf, unpaidInvoice } from '@/core/services/invoices/unpaidSums'

/** The fields of the cart that the dashboard needs. */
export const unpaidInvoices = {
  invrows: must(tableOf(unpaidInvoice)),
  currencySymbol: '',
  prepay: maybe(0),
}

/** Returns the formatted totals that the cart opens with. Invoices for prepaid funds don't count as unpaid. */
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
