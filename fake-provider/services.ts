import type { BillingDetails, ClientLink, ServiceDetails } from '@/core/services/serviceDetails'
import type { SearchTable } from '@/core/shell/searchIndex'
import { refuse, type Session } from './provider'

/** A service with all that the provider knows of it; its fields carry the prefix of its module. */
export type ServiceRow = Record<string, unknown>

/** The services of one module. Each module's records export one as `services`. */
export interface ServiceRecords {
  /** The module's segment in addresses. */
  path: string
  table: Omit<SearchTable, 'link'>
  rowsOf: (session: Session) => ServiceRow[]
}

/** The session's service of an address; a request for anybody else's is refused. */
export function serviceOf({ rowsOf, table }: ServiceRecords, session: Session, id?: string): ServiceRow {
  const row = rowsOf(session).find(candidate => String(candidate[table.id]) === id)
  return row ?? refuse('There is no such service.', { status: 404 })
}

export const clientLink = (link: string, label: string, icon: string, help_text = label): ClientLink => ({
  link,
  label,
  icon,
  icon_text: '',
  help_text,
})

/** The links that nearly every service has. */
export const commonLinks = [
  clientLink('invoices', 'Invoices', 'fas fa-file-invoice-dollar', 'View the invoices of this service'),
  clientLink('welcome_email', 'Welcome Email', 'far fa-envelope', 'Send the welcome email again'),
  clientLink('cancel', 'Cancel', 'fas fa-ban', 'Cancel this service'),
]

export const billingDetails = (changes: Partial<BillingDetails> = {}): BillingDetails => ({
  service_last_invoice_date: '2026-12-01',
  service_payment_status: 'Current',
  service_frequency: 'Monthly',
  next_date: '2027-01-01',
  service_next_invoice_date: '2027-01-01',
  service_currency: 'USD',
  service_currency_symbol: '$',
  service_cost_info: '12.00',
  service_coupon: '',
  service_extra: [],
  ...changes,
})

/** What the provider answers of one service. */
export const serviceDetails = <Row>(
  serviceInfo: Row,
  changes: Partial<ServiceDetails<Row>> & Record<string, unknown> = {},
): ServiceDetails<Row> => ({
  serviceInfo,
  client_links: commonLinks,
  billingDetails: billingDetails(),
  custCurrency: 'USD',
  custCurrencySymbol: '$',
  package: '',
  serviceExtra: [],
  extraInfoTables: {},
  ...changes,
})
