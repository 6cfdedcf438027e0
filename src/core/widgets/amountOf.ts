const digits = /\d[\d,]*(\.\d+)?/

/** What an amount is worth that was written for people, such as "$1,495.00"; nothing where none stands. */
export function amountOf(text: string) {
  const found = digits.exec(text)
  if (!found) return undefined
  const worth = Number(found[0].replaceAll(',', ''))
  return text.slice(0, found.index).includes('-') ? -worth : worth
}

/** Whether a text is an amount, perhaps with its currency, and no address, date or name that holds digits. */
export const isAmount = (text: string) =>
  digits.test(text) && /^-?\s*([A-Z]{3}|[A-Z]{0,2}\p{Sc}|Rs\.?)?\s*-?$/u.test(text.replace(digits, '').trim())
