import { expect, it } from 'vitest'
import { readAs } from '@/core/api/readAs'
import { newWebsiteOrder, websiteOptions, withOffer } from './websiteOffer'

const options = (changes = {}) => readAs(websiteOptions, { period: 12, serviceTypes: [], ...changes })

it.each([
  ['', 11363],
  [0, 11363],
  ['11401', 11401],
])("preselects the provider's package or the default one (%j: %i)", (website, packageId) =>
  expect(newWebsiteOrder(options({ website })).packageId).toBe(packageId),
)

it("uses the offer's period, or the customer's if there is no such offer", () => {
  const offers = [{ service_offer_id: 5, name: 'Try it', intro_cost: 1, intro_frequency: 3 }]
  const order = newWebsiteOrder(options())
  expect(withOffer({ ...order, serviceOfferId: 5 }, offers)).toMatchObject({ period: 3, serviceOfferId: 5 })
  expect(withOffer({ ...order, serviceOfferId: 6 }, offers)).toMatchObject({ period: 12, serviceOfferId: 0 })
})
