import { valueOf } from '@/core/services/list/serviceRows'
import type { ServiceInvoice } from '@/core/services/invoices/serviceInvoice'
import type { SearchRow } from '@/core/shell/searchIndex'
import { modules } from '../modules'
import type { Endpoints, Sent, Session } from '../provider'
import { cancelInvoices, invoiceRow, invoicesOfService, type Invoice } from '../records/billing'
import { fieldName, serviceEndpoints, type ServiceRecords } from '../services'

const serviceInvoice = (one: Invoice): Sent<ServiceInvoice> => {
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

const searchRow = ({ path, table }: ServiceRecords, row: object): SearchRow => {
  const { id, search, extra = [] } = table
  const fields = [...extra, id, ...search.filter(field => field !== id)]
  return [path, ...fields.map(field => valueOf(row, field))]
}

const searchIndex = (session: Session) => ({
  tables: Object.fromEntries(modules.map(({ path, table }) => [path, { ...table, link: `/${path}/` }])),
  results: modules.flatMap(services => services.rowsOf(session).map(row => searchRow(services, row))),
})

/** Searches by licence key. Keys have 18 characters and aren't in the search index, so the portal sends them here. */
const searchByKey = (session: Session, term: string): SearchRow[] =>
  modules.flatMap(services =>
    services
      .rowsOf(session)
      .filter(row => valueOf(row, 'license_key') === term)
      .map((row): SearchRow => [...searchRow(services, row), term]),
  )

/** Endpoints that work the same way in every module. */
const moduleEndpoints = (services: ServiceRecords): Endpoints => ({
  [`GET /${services.path}`]: ({ session }) => services.rowsOf(session),
  ...serviceEndpoints(services, {
    'POST /': ({ service, body }) => {
      Object.assign(service, { [fieldName(services, 'comment')]: body.comment })
      return { text: 'The comment has been saved.' }
    },
    'GET /invoices': ({ session, params }) => {
      const invoices = invoicesOfService(session, services.path, params.id)
      return { invoices: Object.fromEntries(invoices.map(one => [one.id, serviceInvoice(one)])) }
    },
    'GET /cancel': ({ session, service, params }) => {
      Object.assign(service, { [fieldName(services, 'status')]: 'canceled' })
      cancelInvoices(session, services.path, params.id)
      return { text: 'Your service has been canceled.' }
    },
  }),
})

export default {
  'GET /search': ({ session, query }) =>
    query.search === undefined ? searchIndex(session) : { results: searchByKey(session, query.search) },
  ...Object.assign({}, ...modules.map(moduleEndpoints)),
} satisfies Endpoints
