/** The last formatted value of each input. An `input` event with this value needs no formatting. */
const written = new WeakMap<HTMLInputElement, string>()

const cut = (digits: string, size: number) => digits.match(new RegExp(`\\d{1,${size}}`, 'g')) ?? []

/** Groups the digits of an input while the customer types. The caret stays after the same digit. */
function groupDigits(event: Event, separator: string, groupsOf: (digits: string) => string[]) {
  const input = event.target as HTMLInputElement
  if (written.get(input) === input.value) return

  const digitsBefore = input.value.slice(0, input.selectionStart ?? undefined).replace(/\D/g, '').length
  const groups = groupsOf(input.value.replace(/\D/g, ''))
  const text = groups.join(separator)

  // After Backspace, the caret goes before a separator. Otherwise, the next Backspace would only delete the separator.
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
  // Tell `v-model` about the formatted value.
  input.dispatchEvent(new Event('input'))
}

/** Formats a card number on an `input` event: 4111-1111-1111-1111. */
export const formatCardNumber = (event: Event) => groupDigits(event, '-', digits => cut(digits, 4))

/** Formats an expiry date on an `input` event: 09/2028. */
export const formatCardExpiry = (event: Event) =>
  groupDigits(event, '/', digits => [...cut(digits.slice(0, 2), 2), ...cut(digits.slice(2), 5)])
