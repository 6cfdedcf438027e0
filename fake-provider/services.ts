import { valueOf } from '@/core/services/list/serviceRows'
import type { BillingDetails, ClientLink } from '@/core/services/serviceDetails'
import type { SearchTable } from '@/core/shell/searchIndex'
import { moduleLinks, serviceModules } from '@/core/services/modules'
import { refuse, textOf, type Call, type Endpoints, type Session } from './provider'
import { invoicesOfService } from './records/billing'

/** A service as the provider stores it. Most field names begin with the module's prefix, such as `vps_status`. */
export type ServiceRow = Record<string, unknown>

/** The services of one module. Each module's file in `records` exports them as `services`. */
export interface ServiceRecords<Row extends object = object> {
  /** The module's path segment in addresses, such as `vps`. */
  path: string
  table: Pick<SearchTable, 'id' | 'prefix' | 'search' | 'label' | 'table'> & { extra?: string[] }
  rowsOf: (session: Session) => Row[]
  /** The values of some fields until the service is paid, such as an empty IP address. */
  unpaid?: Partial<Row>
  /** Links that also work while a service is inactive, in addition to those that do so in every module. */
  idleLinks?: string[]
}

/** A request about one service, which has already been looked up. */
export interface ServiceCall<Row extends object = object> extends Call {
  services: ServiceRecords<Row>
  service: Row
}

/** Returns a unique IP address for the service with this id. */
export const addressOf = (id: number) => `10.${id >> 16}.${(id >> 8) & 255}.${id & 255}`

/** Returns a module's name for a field that all modules have: the `status` of a VPS is `vps_status`. */
export const fieldName = ({ table }: ServiceRecords, name: string) => `${table.prefix}_${name}`

/** Returns a module's name in invoices: rapid-deploy servers have the path "qs", but the name "quickservers". */
export const moduleOf = ({ path }: ServiceRecords) =>
  Object.keys(serviceModules).find(name => moduleLinks(name) === path) ?? path

export const findService = <Row extends object>(
  { rowsOf, table }: ServiceRecords<Row>,
  session: Session,
  id: unknown,
) => rowsOf(session).find(row => textOf(valueOf(row, table.id)) === textOf(id))

/** Returns the customer's service with this id. Refuses the request if the customer has no such service. */
export const serviceOf = <Row extends object>(services: ServiceRecords<Row>, session: Session, id: unknown) =>
  findService(services, session, id) ?? refuse('There is no such service.', { status: 404 })

const expired = { reason: 'This service has expired.', links: ['invoices', 'cancel'] }
/** By the status of an inactive service: the links that still work, and the reason why the others don't. */
const idle: Record<string, typeof expired | undefined> = {
  pending: { reason: 'This service is not active yet.', links: ['invoices', 'cancel'] },
  canceled: { reason: 'This service has been canceled.', links: ['invoices'] },
}

export const statusOf = (services: ServiceRecords, service: object) =>
  textOf(valueOf(service, fieldName(services, 'status')))

/** Returns the reason why a link doesn't work for a service, or `undefined` if it works. */
function obstacleOf(services: ServiceRecords, service: object, link: string) {
  const status = statusOf(services, service)
  if (status === 'active') return undefined
  const { reason, links } = idle[status.replace(/^pend.*/, 'pending')] ?? expired
  return [...links, ...(services.idleLinks ?? [])].includes(link) ? undefined : reason
}

/** Refuses the request if the link doesn't work for this service, for example because it is cancelled or unpaid. */
export function checkLink(services: ServiceRecords, service: object, link: string) {
  const obstacle = obstacleOf(services, service, link)
  if (obstacle) refuse(obstacle, { status: 409 })
}

/** Endpoints under the path of a service, such as `'POST /change_ip'`. `'GET /'` returns the service itself. */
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

/** Returns the response for one service. Modules pass only the fields that are additional or different. */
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
