import type { CartInvoiceRow } from './cartRecord'

const sumOf = (rows: CartInvoiceRow[]) =>
  rows.reduce((sum, { invoices_amount }) => sum + Number(invoices_amount), 0)
export const buysFunds = ({ prepay_invoice }: CartInvoiceRow) => prepay_invoice !== undefined

/** Whether a row is chosen when the cart opens: those that the address names, else all but purchases of funds. */
export const isPreselected = (row: CartInvoiceRow, named: string[]) =>
  named.length
    ? named.includes(row.service_label) || named.includes(String(row.invoices_id))
    : !buysFunds(row)

/** What the chosen invoices cost. Prepaid funds pay for services, but never for more prepaid funds. */
export function sumsOf(chosen: CartInvoiceRow[], funds: number) {
  const total = sumOf(chosen)
  const used = Math.min(Math.max(funds, 0), sumOf(chosen.filter(row => !buysFunds(row))))
  return { count: chosen.length, total, toBePaid: Math.round((total - used) * 100) / 100 }
}

interface PayPalItem {
  name: string
  quantity: string
  unit_amount: { currency_code: string; value: string }
}

/** What PayPal shows its customer; the items add up to the amount. */
export function payPalItems(chosen: CartInvoiceRow[], amount: number, currency: string): PayPalItem[] {
  const item = (name: string, value: number) => ({
    // PayPal takes no longer names.
    name: name.slice(0, 127),
    quantity: '1',
    unit_amount: { currency_code: currency, value: value.toFixed(2) },
  })
  const items = chosen.map(row =>
    item(`${row.service_label} ${row.invoices_description}`, Number(row.invoices_amount)),
  )
  const total = items.reduce((sum, { unit_amount }) => sum + Number(unit_amount.value), 0)
  if (total.toFixed(2) === amount.toFixed(2)) return items

  // Prepaid funds have lowered the amount, or it was rounded.
  return [item(`Invoices ${chosen.map(({ service_label }) => service_label).join(', ')}`, amount)]
}
