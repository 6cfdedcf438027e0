import type { CartInvoiceRow, PayableInvoice } from './cartRecord'

/** Whether a row is chosen when the cart opens: those that the address names, else all but purchases of funds. */
export const isPreselected = (row: CartInvoiceRow, named: string[]) =>
  named.length
    ? named.includes(row.service_label) || named.includes(String(row.invoices_id))
    : !row.prepay_invoice

interface PayPalItem {
  name: string
  quantity: string
  unit_amount: { currency_code: string; value: string }
}

/** What PayPal shows its customer; the items add up to the amount. */
export function payPalItems(chosen: PayableInvoice[], amount: number, currency: string): PayPalItem[] {
  const item = (name: string, value: number) => ({
    // PayPal takes no longer names.
    name: name.slice(0, 127),
    quantity: '1',
    unit_amount: { currency_code: currency, value: value.toFixed(2) },
  })
  const items = chosen.map(row =>
    item(`${row.service_label} ${row.invoices_description}`, row.invoices_amount),
  )
  const total = items.reduce((sum, { unit_amount }) => sum + Number(unit_amount.value), 0)
  if (total.toFixed(2) === amount.toFixed(2)) return items

  // Each was rounded.
  return [item(`Invoices ${chosen.map(({ service_label }) => service_label).join(', ')}`, amount)]
}
