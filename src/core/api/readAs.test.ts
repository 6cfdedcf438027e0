import { expect, it } from 'vitest'
import {
  afterYes,
  anything,
  fromJson,
  inOrder,
  maybe,
  must,
  oneOf,
  orEmpty,
  readAnswer,
  readAs,
  readParts,
  tableOf,
} from './readAs'

const site = {
  id: must(0),
  name: '',
  isOpen: true,
  ips: [''],
  price: maybe(0),
  kind: oneOf('shop', 'blog'),
  notes: tableOf(''),
  load: inOrder(0),
  disk: fromJson({ used: 0 }),
}
const empty = {
  name: '',
  isOpen: true,
  ips: [],
  price: undefined,
  kind: undefined,
  notes: {},
  load: [],
  disk: { used: 0 },
}

it.each<[string, object, object]>([
  ['missing fields', { id: 1 }, { ...empty, id: 1 }],
  ['empty fields', { id: 1, name: null, isOpen: null, ips: null, notes: [] }, { ...empty, id: 1 }],
  [
    'values of other types',
    { id: '7', name: 12, isOpen: '0', ips: { 3: 'a', 5: 'b' }, price: '1,495.00', notes: { a: 1 } },
    { ...empty, id: 7, name: '12', isOpen: false, ips: ['a', 'b'], price: 1495, notes: { a: '1' } },
  ],
  ['an empty price and an unknown field', { id: 1, price: '', x: 1 }, { ...empty, id: 1 }],
  ['a list whose positions matter', { id: 1, load: [1, null, '3'] }, { ...empty, id: 1, load: [1, 0, 3] }],
  [
    'a key without a value',
    { id: 1, notes: { a: null, b: 2 } },
    { ...empty, id: 1, notes: { a: '', b: '2' } },
  ],
  ['a list that arrives as a record', { id: 1, ips: { first: 'a' } }, { ...empty, id: 1, ips: ['a'] }],
  ['a single value in place of a list', { id: 1, ips: 5, load: '' }, { ...empty, id: 1, ips: ['5'] }],
  [
    'a nested record as a JSON string',
    { id: 1, disk: '{"used":"7"}' },
    { ...empty, id: 1, disk: { used: 7 } },
  ],
  ['an empty nested record that PHP sends as a list', { id: 1, disk: [] }, { ...empty, id: 1 }],
  ['a capitalized word', { id: 1, kind: 'Shop' }, { ...empty, id: 1, kind: 'shop' }],
  ['an unknown word', { id: 1, kind: 'forum' }, { ...empty, id: 1 }],
])('reads a record with %s', (_, answer, expected) => {
  expect(readAnswer([site], { 4: answer, 5: { name: 'It has no id' }, none: [] })).toEqual([expected])
})

it.each<[string, unknown, unknown]>([
  ['lacks a required field', site, { text: 'No.' }],
  ['is only a message', { name: '' }, { text: 'No.' }],
  ['is no list', [site], { text: 'No.' }],
  ['is no list of texts', [''], { text: 'No.' }],
])('treats an answer that %s as a refusal', (_, example, answer) => {
  expect(() => readAnswer(example, answer)).toThrow(expect.objectContaining({ text: 'No.' }))
  expect(() => readAnswer(example, null)).toThrow('not what was asked for')
})

it('leaves values that are read as `anything` unchanged, even null', () => {
  const answer = { a: null, b: '07', c: [0, null], table: { d: null, e: false } }
  const example = { a: anything, b: anything, c: anything, table: tableOf(anything) }
  expect(readAnswer(example, answer)).toEqual(answer)
})

it('accepts empty answers and mere messages where they are valid, and reads the fields of a refusal', () => {
  expect(readAnswer(orEmpty({ text: '' }), null)).toEqual({ text: '' })
  expect(readAnswer({ name: '' }, [])).toEqual({ name: '' })
  expect(readAnswer({ name: '' }, { success: true, text: 'Saved.' })).toEqual({ name: '' })
  expect(readAnswer(afterYes({ name: '' }), { text: 'Saved.' })).toEqual({ name: '' })
  expect(readParts(site, { errors: ['No.'], id: '3', name: 'a' })).toMatchObject({ id: 3, name: 'a' })
  expect(readAs({ sites: [site] }, {})).toEqual({ sites: [] })
  expect(readAs(tableOf(anything), { a: null, b: false })).toEqual({ a: null, b: false })
})
