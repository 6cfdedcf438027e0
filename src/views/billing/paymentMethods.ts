import { isYes } from '@/core/api/answers'
import type { Sums } from '@/core/services/invoices/unpaidSums'
import type { CartRecord } from './cartRecord'

type Offer = Pick<CartRecord, 'paymentMethodsData' | 'payssion_min'>

/** The least amount that a method takes. */
export const leastOf = (id: string, { paymentMethodsData, payssion_min }: Offer) =>
  Number((id === 'payssion' ? payssion_min : paymentMethodsData[id]?.min) ?? 0)

/**
 * Why a method can't take the chosen invoices; nothing where it can. Prepaid funds are a way to pay when they cover the
 * whole sum, and the only one then.
 */
export function obstacleOf(id: string, offer: Offer, { count, total, toBePaid }: Sums): string {
  const isCovered = toBePaid === 0
  if (!count) return 'Please choose an invoice first.'
  if (isCovered && id !== 'prepay') return 'Your prepaid funds cover this.'
  if (!isCovered && id === 'prepay') return "Your prepaid funds don't cover the whole sum."
  // What costs nothing needs no funds.
  if (total && !isYes(offer.paymentMethodsData[id]?.available)) {
    return 'This way to pay is not available to you at present.'
  }
  return toBePaid >= leastOf(id, offer) ? '' : 'The sum is too small for this way to pay.'
}
