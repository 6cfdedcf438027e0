import { textsOf } from '@/core/api/answers'
import type { ServiceType } from '@/core/services/serviceDetails'

/** A period at a special price. */
export interface ServiceOffer {
  service_offer_id: number
  name: string
  intro_cost: number | string
  /** Its months. */
  intro_frequency: number
}

type Table<Row> = Row[] | Record<string, Row>

/** What the provider answers for an order. */
export interface WebsiteOrderOptions {
  currencySymbol: string
  /** The step to begin with. */
  step: 'order_form' | 'order_confirm'
  /** The preselected package; none is an empty text or 0. */
  website: number | string
  period: number | string
  serviceOfferId: number | string
  serviceTypes: Table<Pick<ServiceType, 'services_id' | 'services_name' | 'services_cost'>>
  serviceOffers?: Table<ServiceOffer>
  /** What each package holds, by its id; the provider spells it so. */
  packges?: Record<string, unknown>
  enableDomainRegistering?: boolean | number | string
}

export interface WebsiteOrder {
  packageId: number
  period: number
  serviceOfferId: number
  coupon: string
  hostname: string
  /** Registers the domain along with the site. */
  registerDomain: boolean
}

const defaultPackage = 11363

export const newWebsiteOrder = ({ website, period, serviceOfferId }: WebsiteOrderOptions): WebsiteOrder => ({
  packageId: Number(website) || defaultPackage,
  period: Number(period) || 1,
  serviceOfferId: Number(serviceOfferId) || 0,
  coupon: '',
  hostname: '',
  registerDomain: false,
})

/** An offer fixes the period; without one the customer's own counts. */
export const withOffer = (order: WebsiteOrder, offers: ServiceOffer[]): WebsiteOrder => {
  const offer = offers.find(({ service_offer_id }) => service_offer_id === order.serviceOfferId)
  return {
    ...order,
    period: offer?.intro_frequency ?? order.period,
    serviceOfferId: offer ? order.serviceOfferId : 0,
  }
}

export const featuresOf = ({ packges }: WebsiteOrderOptions, id: number) => textsOf(packges?.[id])
