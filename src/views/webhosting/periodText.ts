import type { ServiceOffer, WebsiteOrder } from './websiteOffer'

export const months = (count: number) => (count === 1 ? '1 month' : `${count} months`)

/** What the customer has chosen to pay for: an offer, or a number of months. */
export const periodText = (order: WebsiteOrder, offer?: ServiceOffer) =>
  offer ? `${offer.name} (${months(offer.intro_frequency)})` : months(order.period)
