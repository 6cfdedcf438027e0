/** A price as customers read it; the provider writes bare numbers. */
export const domainPrice = (symbol: string, amount: number | string) =>
  `${symbol}${Number(amount).toFixed(2)}`
