import { expect, it } from 'vitest'
import { isRefusal } from './answers'

it.each<[string, unknown, boolean]>([
  ['an answer without a word', null, false],
  ['a success as text', { success: '1', text: 'Saved' }, false],
  ['an empty list of errors', { errors: [], error: '', status: 'ok' }, false],
  ['no errors, as numbers', { errors: 0, error: '0' }, false],
  ['no errors, in words', { errors: 'None', error: 'false' }, false],
  ['success: false', { success: false, text: 'Locked' }, true],
  ['success: "0"', { success: '0' }, true],
  ['success: null', { success: null }, true],
  ['errors alone', { errors: ['Unpaid'] }, true],
  ['errors by field', { errors: { name: 'Taken' } }, true],
  ['no errors of any field', { errors: { name: [], email: [] } }, false],
  ['errors: true', { errors: true }, true],
  ['an error', { error: 'Down' }, true],
  ['a status of error', { status: 'error', message: 'Closed' }, true],
  ['a failed status', { status: 'Failed' }, true],
  ['a declined payment', { status: 'DECLINED' }, true],
  ['a cancelled order', { status: 'cancelled' }, false],
  ['a success in words', { success: 'true' }, false],
  ['a success in its own words', { success: 'Saved.' }, false],
  ['a success that is a number, such as of a job', { success: 5 }, false],
  ['a success that is none', { success: 0 }, true],
  ['a success that failed', { success: 'Failed' }, true],
  ['an order that may not go on', { continue: 0 }, true],
  ['an order that may go on', { continue: '1', errors: [] }, false],
])('tells whether %s refuses', (_, answer, expected) => {
  expect(isRefusal(answer)).toBe(expected)
})

it('takes a field that was asked for as part of the answer', () => {
  expect(isRefusal({ errors: ['The phone number is missing.'] }, { errors: [''] })).toBe(false)
})
