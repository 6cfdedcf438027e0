import { ref } from 'vue'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { anything, inOrder, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'

/** One kind of service in the search index. */
export const searchTable = {
  /** The name of the id field. */
  id: '',
  /** The searched fields in row order. If the id is searched, it comes first. */
  search: inOrder(''),
  /** Fields that are shown but not searched. */
  extra: inOrder(''),
  prefix: '',
  /** The path of a service's page, up to the id. */
  link: must(''),
  label: '',
  table: '',
}
export type SearchTable = Read<typeof searchTable>

/** One service: the table's key, the extra values, the service's id, then the searched values. */
export type SearchRow = [table: string, ...values: unknown[]]

const searchRow = readBy((row): SearchRow | undefined => {
  const [table, ...values] = readAs(inOrder(anything), row)
  return typeof table === 'string' || typeof table === 'number' ? [String(table), ...values] : undefined
})

const searchIndex = { tables: must(tableOf(searchTable)), results: must([searchRow]) }
export type SearchIndex = Read<typeof searchIndex>

interface ShownField {
  label: string
  value: string
}

let request: { session: string | null; answer: Promise<SearchIndex> } | undefined

/** Loads the session's search index. The search box and the dashboard share one request. */
export function loadSearchIndex(session: string | null): Promise<SearchIndex> {
  if (request?.session === session) return request.answer
  const answer = apiClient.get(apiAddress('search'), searchIndex)
  request = { session, answer }
  const forget = () => {
    if (request?.answer === answer) request = undefined
  }
  // Don't cache an empty index, or the customer's first order would never show up.
  answer
    .then(({ results }) => {
      if (!results.length) forget()
    })
    .catch(forget)
  return answer
}

/** Changes whenever the index becomes outdated, so that components can reload it. */
export const indexVersion = ref(0)

/** Discards the index. Call this after an order, or when a service's host name or IP address has changed. */
export function outdateSearchIndex() {
  request = undefined
  indexVersion.value++
}

/** Asks the provider for services that can't be found in the index. */
export async function searchRemote(term: string): Promise<SearchRow[]> {
  const address = `${apiAddress('search')}?search=${encodeURIComponent(term)}`
  const { results } = await apiClient.get(address, { results: [searchRow] })
  return results
}

const idPosition = ({ extra }: SearchTable) => 1 + extra.length

/** Returns the table that a row belongs to, or `undefined` if the table is unknown or the row has no service id. */
export function kindOf({ tables }: SearchIndex, row: SearchRow) {
  const table = tables[row[0]]
  return table && (row[idPosition(table)] ?? '') !== '' ? table : undefined
}

const searchesId = ({ id, search }: SearchTable) => search.includes(id)

export const serviceIdOf = (table: SearchTable, row: SearchRow) => String(row[idPosition(table)])

export const serviceLinkOf = (table: SearchTable, row: SearchRow) => `${table.link}${serviceIdOf(table, row)}`

/** Returns the rows in which a searched text contains the term. */
export function filterSearchResults(index: SearchIndex, term: string): SearchRow[] {
  const wanted = term.toLowerCase()
  return index.results.filter(row => {
    const table = kindOf(index, row)
    if (!table) return false
    const first = idPosition(table) + (searchesId(table) ? 0 : 1)
    return row.some(
      (value, position) =>
        position >= first && typeof value === 'string' && value.toLowerCase().includes(wanted),
    )
  })
}

export function humanizeFieldName(name: string) {
  if (name === 'id' || name === 'ip') return name.toUpperCase()
  return name
    .toLowerCase()
    .replaceAll('_', ' ')
    .replace(/(^| )\w/g, letter => letter.toUpperCase())
}

export function searchRowFields(table: SearchTable, row: SearchRow): ShownField[] {
  const labelOf = (field: string | undefined) => {
    if (field === undefined) return ''
    return humanizeFieldName(table.prefix ? field.replace(`${table.prefix}_`, '') : field)
  }
  const names = searchesId(table) ? table.search.slice(1) : table.search
  const searched = row.slice(idPosition(table) + 1).map((value, position) => ({
    label: labelOf(names[position]),
    value: typeof value === 'string' ? value : '',
  }))
  const asText = (value: unknown) =>
    typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''
  const extra = table.extra.map((field, position) => ({
    label: labelOf(field),
    value: asText(row[1 + position]),
  }))
  return [...searched, ...extra].filter(({ value }) => value.trim())
}

/** Splits a text into the pieces that match a term, ignoring case, and the pieces between them. */
export function highlightMatches(text: string, term: string): { text: string; isMatch: boolean }[] {
  if (!term) return [{ text, isMatch: false }]
  const literally = new RegExp(`(${term.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')})`, 'gi')
  return text
    .split(literally)
    .map((piece, position) => ({ text: piece, isMatch: position % 2 === 1 }))
    .filter(piece => piece.text)
}
