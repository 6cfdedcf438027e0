import { textsOf } from '@/core/api/answers'
import { anything, maybe, must, oneOf, readAs, readBy, type Read } from '@/core/api/readAs'

export type OrderType = 'register' | 'transfer'

/** What the provider knows of one name; of the one that was searched it need not repeat it. */
export const domainResult = {
  domain: '',
  available: false,
  premium: false,
  /** Of the first year, of every further one, and of a transfer. */
  cost: maybe(0),
  renewal: maybe(0),
  transfer_cost: maybe(0),
}
export type DomainResult = Read<typeof domainResult>

/** Some are names alone. What is suggested is free, unless it says otherwise. */
const freeDomain = { ...domainResult, domain: must(''), available: true }
const suggestion = readBy(one => readAs(freeDomain, typeof one === 'string' ? { domain: one } : one))

export const domainSearchAnswer = {
  /** The name that it is about, such as one whose ending the provider has added. */
  domain: '',
  /** An empty one says nothing. */
  domain_result: readBy<DomainResult | undefined>(result =>
    Object.keys(Object(result) as object).length ? readAs(maybe(domainResult), result) : undefined,
  ),
  suggestions: [suggestion],
  /** Only an exact false says that the search can't go on; `errors` tell why. */
  continue: anything,
  errors: readBy(textsOf),
  /** The order that the provider proposes for the name. */
  domain_type: oneOf('register', 'transfer'),
  currencySymbol: '',
}
export type DomainSearchAnswer = Read<typeof domainSearchAnswer>

/** What an order's first year costs. */
export const costOf = ({ cost, transfer_cost }: DomainResult, type: OrderType) =>
  type === 'transfer' ? transfer_cost : cost

/** What a customer can do with a name, and the key of the sentence that tells it. */
export function offerOf(result: DomainResult, type: OrderType = result.available ? 'register' : 'transfer') {
  const isAvailable = type === 'register'
  // People sell premium names, not the portal.
  if (result.premium) {
    const sentence = `domains.order.${isAvailable ? 'premiumAvailable' : 'premiumTaken'}`
    return { sentence, isAvailable, cost: result.cost }
  }
  const cost = costOf(result, type)
  // Whoever orders a name agrees to both prices.
  if (cost === undefined || result.renewal === undefined)
    return { sentence: 'portal.order.noPrice', isAvailable: false, cost }
  return { sentence: `domains.order.${isAvailable ? 'available' : 'taken'}`, isAvailable, cost, type }
}
