import { textsOf } from '@/core/api/answers'
import { maybe, must, readBy, tableOf, type Read } from '@/core/api/readAs'

/** A period of some months at a special price. */
const serviceOffer = { service_offer_id: must(0), name: '', intro_cost: maybe(0), intro_frequency: must(0) }
export type ServiceOffer = Read<typeof serviceOffer>

/** What the provider answers for an order. */
export const websiteOptions = {
  currencySymbol: '',
  /** The step to begin with. */
  step: '',
  /** The preselected package, if there is one. */
  website: 0,
  period: 1,
  serviceOfferId: 0,
  serviceTypes: must([{ services_id: must(0), services_name: '', services_cost: maybe(0) }]),
  serviceOffers: [serviceOffer],
  /** What each package holds, by its id; the provider spells it so. */
  packges: tableOf(readBy(textsOf)),
  enableDomainRegistering: false,
}
export type WebsiteOrderOptions = Read<typeof websiteOptions>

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

export const findOffer = (offers: ServiceOffer[], id: number) =>
  offers.find(({ service_offer_id }) => service_offer_id === id)

export const newWebsiteOrder = (options: WebsiteOrderOptions): WebsiteOrder => ({
  packageId: options.website || defaultPackage,
  period: options.period || 1,
  serviceOfferId: findOffer(options.serviceOffers, options.serviceOfferId)?.service_offer_id ?? 0,
  coupon: '',
  hostname: '',
  registerDomain: false,
})

/** An offer fixes the period; without one the customer's own counts. */
export const withOffer = (order: WebsiteOrder, offers: ServiceOffer[]): WebsiteOrder => {
  const offer = findOffer(offers, order.serviceOfferId)
  return {
    ...order,
    period: offer?.intro_frequency ?? order.period,
    serviceOfferId: offer ? order.serviceOfferId : 0,
  }
}
