import { isYes } from '@/core/api/answers'

type Verdict = boolean | number | string

export type OrderType = 'register' | 'transfer'

/** What the provider knows of one name; prices are bare numbers. */
export interface DomainResult {
  domain: string
  available: Verdict
  premium: Verdict
  /** Of the first year, of every further one, and of a transfer. */
  cost: number | string
  renewal: number | string
  transfer_cost: number | string
}

export interface DomainSearchAnswer {
  domain: string
  domain_result?: DomainResult | null
  suggestions?: DomainResult[] | Record<string, DomainResult> | null
  /** Only an exact false says that the search can't go on; `errors` tell why. */
  continue?: unknown
  errors?: string[]
  /** The order that the provider proposes for the name. */
  domain_type?: string
  currencySymbol: string
}

/** What an order's first year costs. */
export const costOf = ({ cost, transfer_cost }: DomainResult, type: OrderType) =>
  type === 'transfer' ? transfer_cost : cost

/** What a customer can do with a name, and the key of the sentence that tells it. */
export function offerOf(result: DomainResult, proposal?: string) {
  const isAvailable = isYes(result.available)
  const isProposed = proposal === 'register' || proposal === 'transfer'
  const type: OrderType = isAvailable ? 'register' : 'transfer'

  // People sell premium names, not the portal.
  return isYes(result.premium)
    ? { sentence: isAvailable ? 'premiumAvailable' : 'premiumTaken', isAvailable, cost: result.cost }
    : {
        sentence: isAvailable ? 'available' : 'taken',
        isAvailable,
        cost: costOf(result, type),
        type: isProposed ? proposal : type,
      }
}
