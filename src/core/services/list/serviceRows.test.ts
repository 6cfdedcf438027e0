import { expect, it } from 'vitest'
import { nextSorting, rowsOfTab, sortRows, type Sorting, type StatusTab } from './serviceRows'

it.each<[StatusTab, number[]]>([
  ['active', [1]],
  ['pending', [2, 3, 4]],
  ['expired', [5, 6]],
  ['all', [1, 2, 3, 4, 5, 6, 7]],
])('filters the tab %s to the services %j', (tab, ids) => {
  const statuses = ['active', 'pending', 'pending-setup', 'pend-approval', 'expired', 'canceled', 'Active']
  const rows = statuses.map((status, position) => ({ id: position + 1, status }))
  expect(rowsOfTab(rows, tab, 'status').map(({ id }) => id)).toEqual(ids)
})

it.each<[string, Sorting['direction'], unknown[], unknown[]]>([
  ['numbers by value', 'desc', [7, 12], [12, 7]],
  ['amounts in strings by value', 'desc', ['7.50', '1,495.00', '12'], ['1,495.00', '12', '7.50']],
  [
    'amounts with a currency by value',
    'asc',
    ['$100', '$9.5', null, 'Rs. 1,500.00', '20 USD'],
    ['$9.5', '20 USD', '$100', 'Rs. 1,500.00', null],
  ],
  ['IP addresses as text', 'asc', ['10.0.0.9', '10.0.0.10', '9.0.0.1'], ['10.0.0.10', '10.0.0.9', '9.0.0.1']],
  ['numbers as text if another value is no number', 'asc', ['2', '10', '1a'], ['10', '1a', '2']],
  ['words without regard to case and accents', 'asc', ['beta', 'Alpha', 'ähre'], ['ähre', 'Alpha', 'beta']],
  ['missing values last when ascending', 'asc', [null, 'b', undefined, 'a'], ['a', 'b', null, undefined]],
  ['missing values first when descending', 'desc', ['a', null, 'b'], [null, 'b', 'a']],
])('sorts %s', (_, direction, values, expected) => {
  const rows = values.map(value => ({ value }))
  expect(sortRows(rows, { key: 'value', direction }).map(({ value }) => value)).toEqual(expected)
  expect(rows.map(({ value }) => value)).toEqual(values)
})

it('reverses the sorted column, and sorts any other column in ascending order', () => {
  const initial: Sorting = { key: 'id', direction: 'desc' }
  expect(nextSorting(initial, 'id')).toEqual({ key: 'id', direction: 'asc' })
  expect(nextSorting(initial, 'name')).toEqual({ key: 'name', direction: 'asc' })
})
