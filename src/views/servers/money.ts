/** The provider quotes dedicated servers in US dollars. */
export const monthly = (amount: number) => `$${amount.toFixed(2)}`

/** A choice with its price, as far as that is known; one without a name has its number. */
export const pricedLabel = (id: number | string, name: string, price?: number) =>
  price === undefined ? name || String(id) : `${name || id} – ${monthly(price)}`
