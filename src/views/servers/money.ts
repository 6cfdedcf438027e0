import { useAccountStore } from '@/core/stores/accountStore'

/** These prices come without a currency, and an account in another one may be asked for other money than dollars. */
export const monthly = (amount: number) =>
  (useAccountStore().data.currency === 'USD' ? '$' : '') + amount.toFixed(2)

/** A choice with its price, as far as that is known; one without a name has its number. */
export const pricedLabel = (id: number | string, name: string, price?: number) =>
  price === undefined ? name || String(id) : `${name || id} – ${monthly(price)}`
