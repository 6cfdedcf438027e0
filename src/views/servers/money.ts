/** The provider quotes dedicated servers in US dollars. */
export const monthly = (amount: number | string) => `$${Number(amount).toFixed(2)}`
