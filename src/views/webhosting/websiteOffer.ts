import { textsOf } from '@/core/api/answers'
import { maybe, must, readBy, tableOf, type Read } from '@/core/api/readAs'

/** A special price for a fixed number of months. */
const serviceOffer = { service_offer_id: must(0), name: '', intro_cost: maybe(0), intro_frequency: must(0) }
export type ServiceOffer = Read<typeof serviceOffer>

/** The provider's options for an order. */
export const websiteOptions = {
  currencySymbol: '',
  /** The first step to show: `order_confirm` skips the form. */
  step: '',
  /** The id of the preselected package, or 0. */
  website: 0,
  period: 1,
  serviceOfferId: 0,
  serviceTypes: must([{ services_id: must(0), services_name: '', services_cost: maybe(0) }]),
  serviceOffers: [serviceOffer],
  /** The features of each package by its id. The provider misspells this name. */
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
  /** Whether to register the domain along with the site. */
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

/** Applies the period of the chosen offer. Without a valid offer, the order keeps the customer's own period. */
export const withOffer = (order: WebsiteOrder, offers: ServiceOffer[]): WebsiteOrder => {
  const offer = findOffer(offers, order.serviceOfferId)
  return {
    ...order,
    period: offer?.intro_frequency ?? order.period,
    serviceOfferId: offer ? order.serviceOfferId : 0,
  }
}
