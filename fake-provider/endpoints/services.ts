import type { ServiceInvoice } from '@/core/services/invoices/serviceInvoice'
import { moduleLinks } from '@/core/stores/moduleSettings'
import type { SearchIndex, SearchRow, SearchTable } from '@/core/shell/searchIndex'
import type { Call, Endpoints, Session } from '../provider'
import { invoiceRow, ledgerOf, type Invoice } from '../records/billing'
import { serviceOf, type ServiceRecords, type ServiceRow } from '../services'

const serviceInvoice = (one: Invoice): ServiceInvoice => {
  const { payment_type, payment_type_id, paid_on } = invoiceRow(one)
  return {
    invoices_id: one.id,
    invoices_date: one.date,
    invoices_description: one.description,
    invoices_amount: one.amount.toFixed(2),
    invoices_paid: one.paidOn ? 1 : 0,
    ...{ payment_type, payment_type_id, paid_on },
  }
}

const modules = Object.values(
  import.meta.glob<{ services?: ServiceRecords }>('../records/*.ts', { eager: true }),
).flatMap(({ services }) => services ?? [])

const searchRow = (path: string, { id, search, extra = [] }: SearchTable, row: ServiceRow): SearchRow => [
  path,
  ...extra.map(field => row[field]),
  row[id],
  ...search.filter(field => field !== id).map(field => row[field]),
]

function searchIndex(session: Session): SearchIndex {
  const tables = Object.fromEntries(modules.map(({ path, table }) => [path, { ...table, link: `/${path}/` }]))
  const results = modules.flatMap(({ path, table, rowsOf }) =>
    rowsOf(session).map(row => searchRow(path, { ...table, link: '' }, row)),
  )
  return { tables, results }
}

/** A licence's key has 18 characters and stands in no index; only the provider knows whose it is. */
const searchByKey = (session: Session, term: string): SearchRow[] =>
  modules.flatMap(({ path, table, rowsOf }) =>
    rowsOf(session)
      .filter(row => row.license_key === term)
      .map((row): SearchRow => [...searchRow(path, { ...table, link: '' }, row), term]),
  )

/** What every module answers in the same way. */
const moduleEndpoints = (services: ServiceRecords): Endpoints => {
  const { path, table, rowsOf } = services
  const field = (name: string) => `${table.prefix}_${name}`
  const service = ({ session, params }: Call) => serviceOf(services, session, params.id)

  return {
    [`GET /${path}`]: ({ session }) => rowsOf(session),
    [`POST /${path}/:id`]: call => {
      service(call)[field('comment')] = call.body.comment
      return { text: 'The comment has been saved.' }
    },
    [`GET /${path}/:id/invoices`]: call => {
      const { id } = call.params
      const { invoices } = ledgerOf(call.session)
      const own = invoices.filter(one => moduleLinks(one.module) === path && String(one.service) === id)
      return { invoices: Object.fromEntries(own.map(one => [one.id, serviceInvoice(one)])) }
    },
    [`GET /${path}/:id/cancel`]: call => {
      service(call)[field('status')] = 'canceled'
      return { text: 'Your service has been canceled.' }
    },
  }
}

export default {
  'GET /search': ({ session, query }) =>
    query.search === undefined ? searchIndex(session) : { results: searchByKey(session, query.search) },
  ...Object.assign({}, ...modules.map(moduleEndpoints)),
} satisfies Endpoints
