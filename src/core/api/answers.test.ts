import { expect, it } from 'vitest'
import { asDone, asList, asRecord } from './answers'
import { failureText } from './failures'

const outcome = (take: () => unknown) => {
  try {
    return take()
  } catch (failure) {
    return `refused: ${failureText(failure)}`
  }
}
const unexplained = 'refused: The provider could not answer this request. Please try again later.'

it.each([
  ['an answer without a word', null, null],
  ['a success as text', { success: '1', text: 'Saved' }, { success: '1', text: 'Saved' }],
  ['an empty list of errors', { errors: [] }, { errors: [] }],
  ['success: false', { success: false, text: 'Locked' }, 'refused: Locked'],
  ['success: "0" with reasons', { success: '0', errors: { name: 'Taken' } }, 'refused: Taken'],
  ['errors alone', { errors: ['Unpaid'] }, 'refused: Unpaid'],
  ['reasons beside a text', { success: 0, text: 'No', errors: ['A', 'B'] }, 'refused: No\nA\nB'],
  ['reasons with a text each', { success: 0, message: [{ text: 'A' }, { text: 'B' }] }, 'refused: A\nB'],
  ['success: null', { success: null }, unexplained],
])('takes %s', (_, answer, expected) => {
  expect(outcome(() => asDone(answer))).toEqual(expected)
})

it.each([
  ['a record', { rows: [] }, { rows: [] }],
  ['one without the field', {}, unexplained],
  ['a fault', { error: 'Down' }, 'refused: Down'],
  ['nothing', null, unexplained],
  ['a list', [] as object, unexplained],
])('takes as a record %s', (_, answer, expected) => {
  expect(outcome(() => asRecord(answer as { rows?: [] }, 'rows'))).toEqual(expected)
})

it.each([
  ['a list', ['a'], ['a']],
  ['number keys', { 3: 'a', 5: 'b' }, ['a', 'b']],
  ['a fault', { error: 'Down' }, 'refused: Down'],
  ['nothing', null, unexplained],
])('takes as a list %s', (_, answer, expected) => {
  expect(outcome(() => asList(answer as string[]))).toEqual(expected)
})
