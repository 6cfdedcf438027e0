import { expect, it } from 'vitest'
import { isRefusal } from './answers'

it.each<[string, unknown, boolean]>([
  ['null', null, false],
  ['success: "1"', { success: '1', text: 'Saved' }, false],
  ['empty error fields', { errors: [], error: '', status: 'ok' }, false],
  ['errors: 0', { errors: 0, error: '0' }, false],
  ['errors: "None"', { errors: 'None', error: 'false' }, false],
  ['success: false', { success: false, text: 'Locked' }, true],
  ['success: "0"', { success: '0' }, true],
  ['success: null', { success: null }, true],
  ['a list of errors', { errors: ['Unpaid'] }, true],
  ['errors by field', { errors: { name: 'Taken' } }, true],
  ['empty errors by field', { errors: { name: [], email: [] } }, false],
  ['errors: true', { errors: true }, true],
  ['an error message', { error: 'Down' }, true],
  ['status: "error"', { status: 'error', message: 'Closed' }, true],
  ['status: "Failed"', { status: 'Failed' }, true],
  ['a declined payment', { status: 'DECLINED' }, true],
  ['a cancelled order', { status: 'cancelled' }, false],
  ['success: "true"', { success: 'true' }, false],
  ['success: "Saved."', { success: 'Saved.' }, false],
  ['a job id as `success`', { success: 5 }, false],
  ['success: 0', { success: 0 }, true],
  ['success: "Failed"', { success: 'Failed' }, true],
  ['an order with `continue: 0`', { continue: 0 }, true],
  ['an order with `continue: "1"`', { continue: '1', errors: [] }, false],
])('checks whether an answer is a refusal: %s', (_, answer, expected) => {
  expect(isRefusal(answer)).toBe(expected)
})

it('does not take an `errors` field for a refusal if the caller asked for it', () => {
  expect(isRefusal({ errors: ['The phone number is missing.'] }, { errors: [''] })).toBe(false)
})
