import { onBeforeUnmount, watch } from 'vue'
import { usePaymentStore } from './paymentStore'

/** Reloads unpaid invoices after each payment, here or in another tab, and when the customer returns to this tab. */
export function followPayments(load: () => Promise<void>) {
  const payments = usePaymentStore()
  watch([() => payments.isRunning, () => payments.news], ([isRunning]) => void (isRunning || load()))

  const followOtherTabs = () => void (document.hidden || load())
  document.addEventListener('visibilitychange', followOtherTabs)
  onBeforeUnmount(() => document.removeEventListener('visibilitychange', followOtherTabs))
}
