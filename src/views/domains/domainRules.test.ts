import { describe, expect, it } from 'vitest'
import { readAnswer, readAs } from '@/core/api/readAs'
import { contactFieldsOf, contactForm, fieldErrorsOf } from './domainField'
import { domainResult, offerOf, type OrderType } from './domainOffer'
import { missingOf, newSlots, readDsLine, recordLists, type DnssecSlot } from './dsRecord'

describe('reading a DS line of a zone file', () => {
  const values = (keyTag: number, algorithm: string, digestType: string, digest: string) => ({
    keyTag,
    algorithm,
    digestType,
    digest,
  })

  it.each([
    [
      'with its name, time and class',
      'a.example. 3600 IN DS 2371 13 2 AbC123 ; (a note)',
      values(2371, '13', '2', 'AbC123'),
    ],
    [
      'with an algorithm that the list lacks',
      'a.example. IN DS 60485 7 1 2BB183',
      values(60485, '7', '1', '2BB183'),
    ],
    ['with two blocks that are no whole digest', '\tDS  1 8 2  abcd ef01', values(1, '8', '2', 'abcd')],
    ['with several records', 'x DS one DS 1 8 2 aa DS 2 8 2 bb', values(1, '8', '2', 'aa')],
    ['without a space before its type', 'DS 2371 13 2 abc123', undefined],
    ['in lower case', 'a.example. in ds 2371 13 2 abc123', undefined],
    [
      'with a digest in two blocks',
      `a.example. IN DS 2371 8 1 ${'a'.repeat(32)} ${'b'.repeat(8)}`,
      values(2371, '8', '1', 'a'.repeat(32) + 'b'.repeat(8)),
    ],
    [
      'with a word after its digest',
      'a.example. IN DS 2371 8 1 AbC123 abcd',
      values(2371, '8', '1', 'AbC123'),
    ],
    ['without a digest', 'a.example. IN DS 2371 13 2', undefined],
  ])('%s', (_, line, expected) => {
    expect(readDsLine(line)).toEqual(expected)
  })
})

it.each<[string, Partial<DnssecSlot>, string[], number]>([
  ['an untouched record', {}, [], 0],
  ['a digest alone', { digest: 'aa' }, ['digestType', 'algorithm'], 0],
  ['a record without its digest', { keyTag: 1, algorithm: '8', digestType: '2' }, ['digest'], 0],
  ['a line that is not imported', { importText: 'DS' }, ['digestType', 'algorithm', 'digest'], 0],
  ['a record without its key tag', { digest: 'aa', algorithm: '7', digestType: '2' }, [], 1],
])('finds the missing fields of %s', (_, typed, missing, complete) => {
  const slot = { ...newSlots()[1]!, ...typed }
  expect(missingOf(slot)).toEqual(missing)
  expect(recordLists([slot]).digest).toHaveLength(complete)
})

it.each<[string, object, OrderType | undefined, unknown[]]>([
  ['a free name', { available: true, premium: 0 }, undefined, ['available', 12, 'register']],
  ['a taken name', { available: '0', premium: '0' }, undefined, ['taken', 9, 'transfer']],
  [
    'an order type that the provider proposes',
    { available: 1, premium: 0 },
    'transfer',
    ['taken', 9, 'transfer'],
  ],
  ['a free premium name', { available: 1, premium: 1 }, 'register', ['premiumAvailable', 12, undefined]],
  ['a taken premium name', { available: 0, premium: '1' }, 'transfer', ['premiumTaken', 12, undefined]],
  ['a transfer without its price', { transfer_cost: null }, 'transfer', ['noPrice', undefined, undefined]],
  [
    'a free name without a transfer price',
    { available: 1, transfer_cost: '' },
    undefined,
    ['available', 12, 'register'],
  ],
])('chooses the offer for %s', (_, verdict, proposal, expected) => {
  const offer = offerOf(
    readAs(domainResult, { domain: 'a.example', cost: 12, renewal: 15, transfer_cost: 9, ...verdict }),
    proposal,
  )
  expect([offer.sentence.split('.').at(-1), offer.cost, offer.type]).toEqual(expected)
})

it("reads the fields of the registry's contact form, and gives unknown kinds no input", () => {
  const form = readAnswer(contactForm, {
    phone: { label: 'Phone', required: 1, input: 'text', value: '' },
    country: { label: 'Country', input: ['select', { DE: 'Germany' }], value: 'DE' },
    token: { value: 'x', input: 'secret' },
  })
  expect(contactFieldsOf(form).map(({ name, kind, options }) => [name, kind, options])).toEqual([
    ['phone', 'text', []],
    ['country', 'select', [{ value: 'DE', label: 'Germany' }]],
    ['token', 'none', []],
  ])
  expect(readAnswer(contactForm, [])).toEqual({})
  expect(() => readAnswer(contactForm, { text: 'No.' })).toThrow()
})

it('returns the errors of a refusal by field', () => {
  const message = [{ text: 'Too short.', field: 'phone' }, { text: 'Closed.' }]
  expect(fieldErrorsOf({ message })).toEqual({ phone: 'Too short.' })
  expect(fieldErrorsOf({ message: 'No.' })).toEqual({})
  expect(fieldErrorsOf(null)).toEqual({})
})
