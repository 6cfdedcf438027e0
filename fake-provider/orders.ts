import type { ServiceType } from '@/core/services/serviceDetails'
import { valueOf } from '@/core/services/list/serviceRows'
import { titleFields } from '@/core/services/modules'
import { textOf, type Call, type Endpoints } from './provider'
import { addInvoice } from './records/billing'
import { fieldName, moduleOf, type ServiceCall, type ServiceRecords } from './services'

interface Coupon {
  applies?: number
  onetime?: number
  type?: number
  amount?: number
}

/** Coupons by code. Type 1 takes off a percentage, type 2 takes off an amount, type 3 sets a fixed price. */
export const coupons: Record<string, Coupon | undefined> = {
  TENOFF: { applies: 1, onetime: 0, type: 1, amount: 10 },
  WELCOME: { applies: 1, onetime: 1, type: 2, amount: 2 },
  'HALF #2': { applies: 1, onetime: 0, type: 1, amount: 50 },
  DOLLAR: { applies: 1, onetime: 1, type: 3, amount: 1 },
}

/** Returns the price with the coupon's discount, or the full price if there is no such coupon. */
export function couponPrice(cost: number | string, code: unknown) {
  const { type, amount = 0 } = coupons[textOf(code)] ?? {}
  const full = Number(cost)
  const price = [full, full * (1 - amount / 100), full - amount, amount][type ?? 0] ?? full
  return Math.max(price, 0).toFixed(2)
}

interface Order<Row> {
  /** Returns the service as it will be once it is paid. */
  service: (id: number) => Row
  amount: number | string
  description: string
}

/** Returns the name by which customers know a service, such as its host name. */
function nameOf(services: ServiceRecords, service: object) {
  const names = titleFields(moduleOf(services)).map(field => textOf(valueOf(service, field)))
  return names.find(Boolean) ?? ''
}

/** Adds a new service, which is pending until its invoice is paid. Returns a list with the invoice's id. */
export function takeOrder<Row extends object>(
  { session }: Call,
  services: ServiceRecords<Row>,
  { service, amount, description }: Order<Row>,
) {
  const id = session.provider.nextId()
  const row = service(id)
  const name = nameOf(services, row)
  const waiting = { ...services.unpaid, [fieldName(services, 'status')]: 'pending' }
  const ready = Object.fromEntries(Object.keys(waiting).map(field => [field, valueOf(row, field)]))
  services.rowsOf(session).push(Object.assign(row, waiting))
  const onPaid = () => void Object.assign(row, ready)
  return [addInvoice(session, { module: moduleOf(services), service: id, name, amount, description, onPaid })]
}

/** Bills an addition to a service. `onPaid` carries it out once it is paid. Returns the invoice's id. */
export const billService = (
  { session, services, service }: ServiceCall,
  bill: { amount: number | string; description: string; onPaid?: () => void },
) =>
  addInvoice(session, {
    module: moduleOf(services),
    service: Number(valueOf(service, services.table.id)),
    name: nameOf(services, service),
    ...bill,
  })

type Package = Pick<ServiceType, 'services_id' | 'services_name' | 'services_cost'>

/** Returns the chosen package if the order is valid, and the response with its price or errors. */
export function packagePrice(packages: Package[], { serviceType, coupon }: Call['body']) {
  const chosen = packages.find(({ services_id }) => String(services_id) === textOf(serviceType))
  const code = textOf(coupon).toUpperCase()
  const errors = [
    ...(chosen ? [] : ['Please choose a package.']),
    ...(code && !coupons[code] ? [`There is no coupon ${code}.`] : []),
  ]
  const answer = {
    continue: !errors.length,
    errors,
    serviceType: chosen?.services_id,
    coupon: code,
    packageCost: chosen?.services_cost,
    repeatServiceCost: chosen?.services_cost,
    totalCost: couponPrice(chosen?.services_cost ?? 0, code),
  }
  return { chosen: errors.length ? undefined : chosen, answer }
}

/** Endpoints for ordering a package: `GET` lists the packages, `PUT` returns the price, `POST` places the order. */
export function packageOrder<Row extends object>(
  services: ServiceRecords<Row>,
  packages: Package[],
  service: (id: number, chosen: Package) => Row,
): Endpoints {
  const address = `/${services.path}/order`
  return {
    [`GET ${address}`]: () => ({ currencySymbol: '$', serviceTypes: packages }),
    [`PUT ${address}`]: ({ body }) => packagePrice(packages, body).answer,
    [`POST ${address}`]: call => {
      const { chosen, answer } = packagePrice(packages, call.body)
      if (!chosen || call.body.validateOnly) return answer
      const iids = takeOrder(call, services, {
        service: id => service(id, chosen),
        amount: answer.totalCost,
        description: chosen.services_name,
      })
      return { continue: 1, iids }
    },
  }
}
