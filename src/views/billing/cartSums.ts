import type { CartInvoiceRow, PayableInvoice } from './cartRecord'

/**
 * Whether an invoice is selected when the cart opens. If the address names invoices, only those are. Otherwise, all
 * are, except purchases of prepaid funds.
 */
export const isPreselected = (row: CartInvoiceRow, named: string[]) =>
  named.length
    ? named.includes(row.service_label) || named.includes(String(row.invoices_id))
    : !row.prepay_invoice

interface PayPalItem {
  name: string
  quantity: string
  unit_amount: { currency_code: string; value: string }
}

/** Returns the items that PayPal shows to the customer. They always add up to the amount. */
export function payPalItems(chosen: PayableInvoice[], amount: number, currency: string): PayPalItem[] {
  const item = (name: string, value: number) => ({
    // PayPal limits names to 127 characters.
    name: name.slice(0, 127),
    quantity: '1',
    unit_amount: { currency_code: currency, value: value.toFixed(2) },
  })
  const items = chosen.map(row =>
    item(`${row.service_label} ${row.invoices_description}`, row.invoices_amount),
  )
  const total = items.reduce((sum, { unit_amount }) => sum + Number(unit_amount.value), 0)
  if (total.toFixed(2) === amount.toFixed(2)) return items

  // The rounded prices don't add up to the amount, so send a single item.
  return [item(`Invoices ${chosen.map(({ service_label }) => service_label).join(', ')}`, amount)]
}
