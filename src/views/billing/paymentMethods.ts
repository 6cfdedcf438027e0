import { translator } from '@/core/messages/translator'
import type { Sums } from '@/core/services/invoices/unpaidSums'
import type { CartRecord } from './cartRecord'

type Offer = Pick<CartRecord, 'paymentMethodsData' | 'payssion_min' | 'prepay'>

/** The provider's name for a payment method, such as "paypal", "cc" or "prepay". */
export type PaymentMethodId = string

/** Returns the minimum amount of a payment method. */
export const leastOf = (id: PaymentMethodId, { paymentMethodsData, payssion_min }: Offer) =>
  id === 'payssion' ? payssion_min : (paymentMethodsData[id]?.min ?? 0)

/** Returns why a method can't pay the selected invoices, or an empty string if it can. */
export function obstacleOf(id: PaymentMethodId, offer: Offer, { count, buysFunds, total }: Sums) {
  const { t } = translator.global
  if (!count) return t('portal.payment.chooseInvoice')
  // A total of 0 can only be paid with prepaid funds, even if the customer has none.
  if (!total) return id === 'prepay' ? '' : t('portal.payment.sumTooSmall')
  if (!offer.paymentMethodsData[id]?.available) return t('portal.payment.notAvailable')
  if (id === 'prepay') {
    // Prepaid funds can't buy more prepaid funds.
    if (buysFunds) return t('portal.payment.notAvailable')
    if (total > (offer.prepay ?? 0)) return t('portal.payment.fundsTooSmall')
  }
  return total < leastOf(id, offer) ? t('portal.payment.sumTooSmall') : ''
}
