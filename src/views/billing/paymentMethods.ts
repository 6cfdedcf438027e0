import { translator } from '@/core/messages/translator'
import type { Sums } from '@/core/services/invoices/unpaidSums'
import type { CartRecord } from './cartRecord'

type Offer = Pick<CartRecord, 'paymentMethodsData' | 'payssion_min'>

/** The least amount that a method takes. */
export const leastOf = (id: string, { paymentMethodsData, payssion_min }: Offer) =>
  id === 'payssion' ? payssion_min : (paymentMethodsData[id]?.min ?? 0)

/**
 * Why a method can't take the chosen invoices; nothing where it can. Prepaid funds are a way to pay when they cover the
 * whole sum, and the only one then.
 */
export function obstacleOf(id: string, offer: Offer, { count, buysFunds, total, used, toBePaid }: Sums) {
  const { t } = translator.global
  const isCovered = toBePaid === 0
  if (!count) return t('portal.payment.chooseInvoice')
  if (isCovered && id !== 'prepay') return t(`portal.payment.${used ? 'fundsCover' : 'sumTooSmall'}`)
  // What costs nothing needs no funds.
  if (total && !offer.paymentMethodsData[id]?.available) return t('portal.payment.notAvailable')
  if (!isCovered && id === 'prepay') {
    return t(`portal.payment.${used && !buysFunds ? 'fundsTooSmall' : 'notAvailable'}`)
  }
  return toBePaid >= leastOf(id, offer) ? '' : t('portal.payment.sumTooSmall')
}
