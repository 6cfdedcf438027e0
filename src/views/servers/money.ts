import { useAccountStore } from '@/core/stores/accountStore'

/**
 * Formats a price. The provider sends these prices without a currency, so "$" is added only for accounts in US dollars:
 * other accounts may have to pay in their own currency.
 */
export const monthly = (amount: number) =>
  (useAccountStore().data.currency === 'USD' ? '$' : '') + amount.toFixed(2)

/** Returns the name of an option, or its id if it has none, followed by its price if known. */
export const pricedLabel = (id: number | string, name: string, price?: number) =>
  price === undefined ? name || String(id) : `${name || id} – ${monthly(price)}`
