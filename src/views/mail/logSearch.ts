import type { LocationQuery } from 'vue-router'

/** The filters in the log's URL. The provider searches only by those in `searched`; the others just stay in the URL. */
const filterNames = [
  'to',
  'from',
  'replyto',
  'headerfrom',
  'mailid',
  'user',
  'subject',
  'origin',
  'startDate',
  'endDate',
  'delivered',
] as const
const searched = ['to', 'from', 'subject', 'origin', 'delivered', 'startDate', 'endDate'] as const

export type LogFilters = Record<(typeof filterNames)[number], string>

const textOf = (query: LocationQuery, name: string) => [query[name]].flat()[0] ?? ''

export const filtersOf = (query: LocationQuery) =>
  Object.fromEntries(filterNames.map(name => [name, textOf(query, name)])) as LogFilters

export function pageOf(query: LocationQuery) {
  const page = Number(textOf(query, 'page'))
  return Number.isInteger(page) && page > 0 ? page : 1
}

/** Returns the number of filters that are set and supported by the provider. */
export const countFilters = (filters: LogFilters) => searched.filter(name => filters[name] !== '').length

/** Returns the query string of the search request. */
export const searchQuery = (filters: LogFilters, page: number, limit: number) =>
  new URLSearchParams([
    ['page', String(page)],
    ['limit', String(limit)],
    ...searched.filter(name => filters[name] !== '').map(name => [name, filters[name]]),
  ]).toString()
