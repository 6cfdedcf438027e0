/** The values that the formatters wrote last. */
const written = new WeakMap<HTMLInputElement, string>()

const cut = (digits: string, size: number) => digits.match(new RegExp(`\\d{1,${size}}`, 'g')) ?? []

/** Groups the digits of an input as they are typed, and keeps the caret behind the digit that it stood behind. */
function groupDigits(event: Event, separator: string, groupsOf: (digits: string) => string[]) {
  const input = event.target as HTMLInputElement
  if (written.get(input) === input.value) return

  const digitsBefore = input.value.slice(0, input.selectionStart ?? undefined).replace(/\D/g, '').length
  const groups = groupsOf(input.value.replace(/\D/g, ''))
  const text = groups.join(separator)

  // Erasing moves the caret in front of a separator; behind it, the next press would erase only that again.
  const isErasing = (event as Partial<InputEvent>).inputType === 'deleteContentBackward'
  let end = 0
  const separatorsBefore = groups.filter(({ length }) => {
    end += length
    return isErasing ? end < digitsBefore : end <= digitsBefore
  }).length
  const caret = Math.min(digitsBefore + separatorsBefore, text.length)

  written.set(input, text)
  input.value = text
  input.setSelectionRange(caret, caret)
  // Whoever follows the input's value learns of the new one.
  input.dispatchEvent(new Event('input'))
}

/** Handles the input event of a card number: 4111-1111-1111-1111. */
export const formatCardNumber = (event: Event) => groupDigits(event, '-', digits => cut(digits, 4))

/** Handles the input event of an expiry date: 09/2028. */
export const formatCardExpiry = (event: Event) =>
  groupDigits(event, '/', digits => [...cut(digits.slice(0, 2), 2), ...cut(digits.slice(2), 5)])
