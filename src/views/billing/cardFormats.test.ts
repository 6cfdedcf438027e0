import { expect, it } from 'vitest'
import { formatCardExpiry, formatCardNumber } from './cardFormats'

/** Types a text into an input and returns the formatted text. In both, "|" marks the caret. */
function type(format: (event: Event) => void, typed: string, inputType = 'insertText') {
  const input = document.createElement('input')
  input.addEventListener('input', format)
  const caret = typed.indexOf('|')
  input.value = typed.replace('|', '')
  input.setSelectionRange(caret, caret)
  input.dispatchEvent(new InputEvent('input', { inputType }))
  const { value, selectionStart } = input
  return `${value.slice(0, selectionStart!)}|${value.slice(selectionStart!)}`
}

it.each([
  ['|', '|'],
  ['1234|', '1234|'],
  ['12345|', '1234-5|'],
  ['4111111111111111|', '4111-1111-1111-1111|'],
  ['4111 1111|', '4111-1111|'],
  ['12x|34', '12|34'],
  // A digit typed into the middle
  ['12934|-5678', '1293-4|567-8'],
  ['1239|4-5678', '1239-|4567-8'],
])('groups the card number %s as %s', (typed, shown) => {
  expect(type(formatCardNumber, typed)).toBe(shown)
})

it.each([
  ['|', '|'],
  ['1|', '1|'],
  ['12|', '12|'],
  ['122|', '12/2|'],
  ['122028|', '12/2028|'],
  ['12/20|28', '12/20|28'],
  ['12/202|8', '12/202|8'],
  ['09/2028|1', '09/2028|1'],
  ['12345678|', '12/34567/8|'],
])('groups the expiry date %s as %s', (typed, shown) => {
  expect(type(formatCardExpiry, typed)).toBe(shown)
})

it('lets Backspace move past a separator', () => {
  expect(type(formatCardNumber, '1234|5678', 'deleteContentBackward')).toBe('1234|-5678')
  expect(type(formatCardExpiry, '12|2028', 'deleteContentBackward')).toBe('12|/2028')
})

it("doesn't move the caret if the value is already formatted", () => {
  const input = document.createElement('input')
  input.addEventListener('input', formatCardNumber)
  input.value = '12345'
  input.dispatchEvent(new Event('input'))
  input.setSelectionRange(2, 2)
  input.dispatchEvent(new Event('input'))
  expect([input.value, input.selectionStart]).toEqual(['1234-5', 2])
})
