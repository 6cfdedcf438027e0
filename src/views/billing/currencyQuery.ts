/** Returns the query that keeps a cart's currency on the next page. USD is the default and needs none. */
export const currencyQuery = (currency: string) =>
  currency === 'USD' ? '' : `?currency=${encodeURIComponent(currency)}`
