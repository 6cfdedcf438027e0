import { isRecord } from '@/core/api/answers'
import { anything, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'

/** A button on a service's page. `link` is the last segment of the URL that it opens. */
export const clientLink = { link: must(''), label: '', icon: '', icon_text: '', help_text: '' }
export type ClientLink = Read<typeof clientLink>

const lines = { title: '', rows: [{ desc: '', value: '', id: '' }] }
const cells = readBy((row = []) =>
  row instanceof Object ? Object.values(row).map(cell => readAs('', cell)) : undefined,
)
const columns = { title: '', size: 0, header: cells, rows: [cells] }

/** Either rows of a description and a value, or a table with a header. */
export type InfoTable =
  ({ type?: undefined } & Read<typeof lines>) | ({ type: 'table' } & Read<typeof columns>)

export const infoTable = readBy((table): InfoTable | undefined => {
  if (!isRecord(table)) return undefined
  return table.type === 'table' ? { type: 'table', ...readAs(columns, table) } : readAs(lines, table)
})

/** Fields that are missing from the response are empty, and the screens omit them. */
export const billingDetails = {
  service_last_invoice_date: '',
  service_payment_status: '',
  service_frequency: '',
  next_date: '',
  service_next_invoice_date: '',
  service_currency: '',
  service_currency_symbol: '',
  service_cost_info: '',
  service_coupon: '',
  service_extra: anything,
}
export type BillingDetails = Read<typeof billingDetails>

/** The initial billing state of most stores, before a service is loaded. */
export const initialBilling = {
  billingDetails: {
    ...readAs(billingDetails, {}),
    service_currency: 'USD',
    service_currency_symbol: '$',
    service_cost_info: '0.00',
    service_extra: [],
  },
  serviceExtra: [],
}

/** Returns a table without rows, for a store's initial state. */
export const emptyLines = (title: string): InfoTable => ({ title, rows: [] })

/** The fields of the response that every kind of service has, besides the service itself. */
export const serviceDetails = {
  client_links: [clientLink],
  billingDetails,
  custCurrency: '',
  custCurrencySymbol: '',
  package: '',
  serviceExtra: anything,
  extraInfoTables: tableOf(infoTable),
}
export type ServiceDetails = Read<typeof serviceDetails>

/** The operating systems that a server can have: `{ [distribution]: { [template]: versionName } }`. */
export const systemTemplates = tableOf(tableOf(''))
export type SystemTemplates = Read<typeof systemTemplates>

export const serviceType = {
  services_id: 0,
  services_name: '',
  services_cost: '',
  services_category: 0,
  services_buyable: 0,
  services_type: 0,
  services_field1: '',
  services_field2: '',
  services_module: '',
}
export type ServiceType = Read<typeof serviceType>
