/** A price as customers read it. */
export const domainPrice = (symbol: string, amount: number) => `${symbol}${amount.toFixed(2)}`
