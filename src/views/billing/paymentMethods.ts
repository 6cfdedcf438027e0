import { translator } from '@/core/messages/translator'
import type { Sums } from '@/core/services/invoices/unpaidSums'
import type { CartRecord } from './cartRecord'

type Offer = Pick<CartRecord, 'paymentMethodsData' | 'payssion_min' | 'prepay'>

/** What the provider calls a way to pay: "paypal", "cc", "prepay" and others. */
export type PaymentMethodId = string

/** The least amount that a method takes. */
export const leastOf = (id: PaymentMethodId, { paymentMethodsData, payssion_min }: Offer) =>
  id === 'payssion' ? payssion_min : (paymentMethodsData[id]?.min ?? 0)

/** Why a method can't take the chosen invoices; nothing where it can. */
export function obstacleOf(id: PaymentMethodId, offer: Offer, { count, buysFunds, total }: Sums) {
  const { t } = translator.global
  if (!count) return t('portal.payment.chooseInvoice')
  // What costs nothing needs no funds, and no other way to pay takes it.
  if (!total) return id === 'prepay' ? '' : t('portal.payment.sumTooSmall')
  if (!offer.paymentMethodsData[id]?.available) return t('portal.payment.notAvailable')
  if (id === 'prepay') {
    // Funds never pay for more funds.
    if (buysFunds) return t('portal.payment.notAvailable')
    if (total > (offer.prepay ?? 0)) return t('portal.payment.fundsTooSmall')
  }
  return total < leastOf(id, offer) ? t('portal.payment.sumTooSmall') : ''
}
