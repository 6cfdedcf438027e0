const digits = /\d[\d,]*(\.\d+)?/

/** Parses a formatted amount, such as "$1,495.00". Returns `undefined` if the text has no number. */
export function amountOf(text: string) {
  const found = digits.exec(text)
  if (!found) return undefined
  const worth = Number(found[0].replaceAll(',', ''))
  return text.slice(0, found.index).includes('-') ? -worth : worth
}

/** Whether a text is an amount, with or without a currency, and not an address, a date or a name with digits. */
export const isAmount = (text: string) =>
  digits.test(text) && /^-?\s*([A-Z]{3}|[A-Z]{0,2}\p{Sc}|Rs\.?)?\s*-?$/u.test(text.replace(digits, '').trim())
