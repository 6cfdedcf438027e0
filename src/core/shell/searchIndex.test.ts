import { describe, expect, it } from 'vitest'
import { readAs } from '@/core/api/readAs'
import {
  filterSearchResults,
  highlightMatches,
  humanizeFieldName,
  searchRowFields,
  searchTable,
  serviceLinkOf,
  type SearchIndex,
  type SearchRow,
} from './searchIndex'

const vps = readAs(searchTable, {
  id: 'vps_id',
  search: ['vps_id', 'vps_hostname', 'ip'],
  extra: ['vps_comment'],
  prefix: 'vps',
  link: '/vps/',
  table: 'vps',
})
const domains = readAs(searchTable, {
  id: 'domain_id',
  search: ['domain_hostname'],
  link: '/domains/',
  table: 'domains',
})
const web: SearchRow = ['vps', 'Nightly', 12, 'web1.example', '203.0.113.12']
const index: SearchIndex = {
  tables: { vps, domains },
  results: [web, ['domains', '12', 'Web.example'], ['unknown', 1, 'web'], ['domains', null, 'web']],
}

describe('the search', () => {
  it.each([
    ['WEB', [12, '12']],
    ['12', [12]],
    ['nightly', []],
    ['(', []],
  ])('finds %s in the services %j', (term, ids) => {
    const found = filterSearchResults(index, term)
    expect(found.map(row => (row[0] === 'vps' ? row[2] : row[1]))).toEqual(ids)
  })

  it('returns the fields of a hit and the link to its service', () => {
    expect(searchRowFields(vps, web)).toEqual([
      { label: 'Hostname', value: 'web1.example' },
      { label: 'IP', value: '203.0.113.12' },
      { label: 'Comment', value: 'Nightly' },
    ])
    expect(searchRowFields(vps, ['vps', 7, 12, null, 'a', 'beyond'])).toEqual([
      { label: 'IP', value: 'a' },
      { label: '', value: 'beyond' },
      { label: 'Comment', value: '7' },
    ])
    expect(serviceLinkOf(vps, web)).toBe('/vps/12')
  })
})

it.each([
  ['id', 'ID'],
  ['ip', 'IP'],
  ['ROOT_pass', 'Root Pass'],
])('turns the field name %s into %s', (name, text) => expect(humanizeFieldName(name)).toBe(text))

it('highlights a term that contains special characters of regular expressions', () => {
  expect(highlightMatches('a(B)a(b)', '(b')).toEqual([
    { text: 'a', isMatch: false },
    { text: '(B', isMatch: true },
    { text: ')a', isMatch: false },
    { text: '(b', isMatch: true },
    { text: ')', isMatch: false },
  ])
  expect(highlightMatches('a', '')).toEqual([{ text: 'a', isMatch: false }])
})
