import { textsOf } from '@/core/api/answers'
import { maybe, must, readBy } from '@/core/api/readAs'

export type OrderType = 'register' | 'transfer'

/** What the provider knows of one name. */
export const domainResult = {
  domain: must(''),
  available: false,
  premium: false,
  /** Of the first year, of every further one, and of a transfer. */
  cost: must(0),
  renewal: must(0),
  transfer_cost: must(0),
}
export type DomainResult = typeof domainResult

export const domainSearchAnswer = {
  domain_result: maybe(domainResult),
  suggestions: [domainResult],
  /** Only an exact false says that the search can't go on; `errors` tell why. */
  continue: maybe(false),
  errors: readBy(textsOf),
  /** The order that the provider proposes for the name. */
  domain_type: '',
  currencySymbol: '$',
}

/** What an order's first year costs. */
export const costOf = ({ cost, transfer_cost }: DomainResult, type: OrderType) =>
  type === 'transfer' ? transfer_cost : cost

/** What a customer can do with a name, and the key of the sentence that tells it. */
export function offerOf(result: DomainResult, proposal?: string) {
  const isAvailable = result.available
  const isProposed = proposal === 'register' || proposal === 'transfer'
  const type: OrderType = isAvailable ? 'register' : 'transfer'

  // People sell premium names, not the portal.
  return result.premium
    ? { sentence: isAvailable ? 'premiumAvailable' : 'premiumTaken', isAvailable, cost: result.cost }
    : {
        sentence: isAvailable ? 'available' : 'taken',
        isAvailable,
        cost: costOf(result, type),
        type: isProposed ? proposal : type,
      }
}
