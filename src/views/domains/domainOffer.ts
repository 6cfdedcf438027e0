import { textsOf } from '@/core/api/answers'
import { anything, maybe, must, oneOf, readAs, readBy, type Read } from '@/core/api/readAs'

export type OrderType = 'register' | 'transfer'

/** The search result for one domain name. The provider may leave `domain` out for the name that was searched. */
export const domainResult = {
  domain: '',
  available: false,
  premium: false,
  /** The prices of the first year, of each further year, and of a transfer. */
  cost: maybe(0),
  renewal: maybe(0),
  transfer_cost: maybe(0),
}
export type DomainResult = Read<typeof domainResult>

/** A suggestion may be just a name. It counts as available unless the provider says otherwise. */
const freeDomain = { ...domainResult, domain: must(''), available: true }
const suggestion = readBy(one => readAs(freeDomain, typeof one === 'string' ? { domain: one } : one))

export const domainSearchAnswer = {
  /** The name that the provider looked up. It can differ from the searched one, such as by an added ending. */
  domain: '',
  /** Undefined if the provider sends an empty record. */
  domain_result: readBy<DomainResult | undefined>(result =>
    Object.keys(Object(result) as object).length ? readAs(maybe(domainResult), result) : undefined,
  ),
  suggestions: [suggestion],
  /** Only the value `false` means that the search has failed; `errors` then say why. */
  continue: anything,
  errors: readBy(textsOf),
  /** The type of order that the provider proposes for the name. */
  domain_type: oneOf('register', 'transfer'),
  currencySymbol: '',
}
export type DomainSearchAnswer = Read<typeof domainSearchAnswer>

/** Returns the price of the order's first year. */
export const costOf = ({ cost, transfer_cost }: DomainResult, type: OrderType) =>
  type === 'transfer' ? transfer_cost : cost

/** Returns how the customer can order a name, and the translation key of the sentence that says so. */
export function offerOf(result: DomainResult, type: OrderType = result.available ? 'register' : 'transfer') {
  const isAvailable = type === 'register'
  // Premium names can't be ordered in the portal: the sales team sells them.
  if (result.premium) {
    const sentence = `domains.order.${isAvailable ? 'premiumAvailable' : 'premiumTaken'}`
    return { sentence, isAvailable, cost: result.cost }
  }
  const cost = costOf(result, type)
  // The customer has to agree to both prices, so the name can't be ordered if one is missing.
  if (cost === undefined || result.renewal === undefined)
    return { sentence: 'portal.order.noPrice', isAvailable: false, cost }
  return { sentence: `domains.order.${isAvailable ? 'available' : 'taken'}`, isAvailable, cost, type }
}
