/** Takes the currency of a cart along to the next address, so that its amounts stay the same. */
export const currencyQuery = (currency: string) =>
  currency === 'USD' ? '' : `?currency=${encodeURIComponent(currency)}`
