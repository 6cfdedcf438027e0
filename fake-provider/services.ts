import { valueOf } from '@/core/services/list/serviceRows'
import type { BillingDetails, ClientLink } from '@/core/services/serviceDetails'
import type { SearchTable } from '@/core/shell/searchIndex'
import { moduleLinks, serviceModules } from '@/core/services/modules'
import { refuse, textOf, type Call, type Endpoints, type Session } from './provider'
import { invoicesOfService } from './records/billing'

/** A service with all that the provider knows of it; its fields carry the prefix of its module. */
export type ServiceRow = Record<string, unknown>

/** The services of one module. Each module's records export one as `services`. */
export interface ServiceRecords<Row extends object = object> {
  /** The module's segment in addresses. */
  path: string
  table: Pick<SearchTable, 'id' | 'prefix' | 'search' | 'label' | 'table'> & { extra?: string[] }
  rowsOf: (session: Session) => Row[]
  /** What a service has in place of its own values until it is paid: no address yet. */
  unpaid?: Partial<Row>
  /** The links that also work while a service isn't active, beside those that every module has. */
  idleLinks?: string[]
}

/** A request that names a service, which has been looked up. */
export interface ServiceCall<Row extends object = object> extends Call {
  services: ServiceRecords<Row>
  service: Row
}

/** An address that no other service has. */
export const addressOf = (id: number) => `10.${id >> 16}.${(id >> 8) & 255}.${id & 255}`

/** A field by its name in every module: a VPS has its `status` as `vps_status`. */
export const fieldName = ({ table }: ServiceRecords, name: string) => `${table.prefix}_${name}`

/** A module's name in invoices: rapid-deploy servers are "quickservers" at the address "qs". */
export const moduleOf = ({ path }: ServiceRecords) =>
  Object.keys(serviceModules).find(name => moduleLinks(name) === path) ?? path

export const findService = <Row extends object>(
  { rowsOf, table }: ServiceRecords<Row>,
  session: Session,
  id: unknown,
) => rowsOf(session).find(row => textOf(valueOf(row, table.id)) === textOf(id))

/** The session's service of an address; a request for anybody else's is refused. */
export const serviceOf = <Row extends object>(services: ServiceRecords<Row>, session: Session, id: unknown) =>
  findService(services, session, id) ?? refuse('There is no such service.', { status: 404 })

const expired = { reason: 'This service has expired.', links: ['invoices', 'cancel'] }
/** What is left to do with a service that isn't active, by its status, and why there is no more. */
const idle: Record<string, typeof expired | undefined> = {
  pending: { reason: 'This service is not active yet.', links: ['invoices', 'cancel'] },
  canceled: { reason: 'This service has been canceled.', links: ['invoices'] },
}

export const statusOf = (services: ServiceRecords, service: object) =>
  textOf(valueOf(service, fieldName(services, 'status')))

/** Why a service can't do what a link stands for; nothing where it can. */
function obstacleOf(services: ServiceRecords, service: object, link: string) {
  const status = statusOf(services, service)
  if (status === 'active') return undefined
  const { reason, links } = idle[status.replace(/^pend.*/, 'pending')] ?? expired
  return [...links, ...(services.idleLinks ?? [])].includes(link) ? undefined : reason
}

/** Refuses what a cancelled or unpaid service can't do. */
export function checkLink(services: ServiceRecords, service: object, link: string) {
  const obstacle = obstacleOf(services, service, link)
  if (obstacle) refuse(obstacle, { status: 409 })
}

/** Endpoints below the address of a module's service, such as `'POST /change_ip'`; `'GET /'` is the service itself. */
export const serviceEndpoints = <Row extends object>(
  services: ServiceRecords<Row>,
  endpoints: Endpoints<ServiceCall<Row>>,
): Endpoints =>
  Object.fromEntries(
    Object.entries(endpoints).map(([pattern, endpoint]) => {
      const [method, path = ''] = pattern.split(' ')
      const [, link] = path.split('/')
      return [
        `${method} /${services.path}/:id${path.replace(/^\/$/, '')}`,
        (call: Call) => {
          const service = serviceOf(services, call.session, call.params.id)
          if (link) checkLink(services, service, link)
          return endpoint({ ...call, services, service })
        },
      ]
    }),
  )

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

function billingDetails({ session, services, service }: ServiceCall): BillingDetails {
  const invoices = invoicesOfService(session, services.path, textOf(valueOf(service, services.table.id)))
  const costs = ['repeat_invoices_cost', 'cost', fieldName(services, 'cost')]
  return {
    service_last_invoice_date: invoices.at(-1)?.date ?? '',
    service_payment_status: invoices.every(({ paidOn }) => paidOn) ? 'Current' : 'Unpaid',
    service_frequency: 'Monthly',
    next_date: '2027-01-01',
    service_next_invoice_date: '2027-01-01',
    service_currency: 'USD',
    service_currency_symbol: '$',
    service_cost_info: costs.map(field => textOf(valueOf(service, field))).find(Boolean) ?? '0.00',
    service_coupon: '',
    service_extra: [],
  }
}

/** What the provider answers of one service: a module tells only what it has beyond the others. */
export function serviceDetails<Row extends object>(
  call: ServiceCall<Row>,
  { client_links = commonLinks, ...more }: { client_links?: ClientLink[]; [part: string]: unknown } = {},
) {
  const { services, service } = call
  return {
    serviceInfo: service,
    client_links: client_links.filter(({ link }) => !obstacleOf(services, service, link)),
    billingDetails: billingDetails(call),
    custCurrency: 'USD',
    custCurrencySymbol: '$',
    package: textOf(valueOf(service, 'services_name')),
    serviceExtra: [],
    extraInfoTables: {},
    ...more,
  }
}
