import { onBeforeUnmount, watch } from 'vue'
import { usePaymentStore } from './paymentStore'

/** Loads unpaid invoices anew whenever some may have been paid or deleted: the provider knows what is left. */
export function followPayments(load: () => Promise<void>) {
  const payments = usePaymentStore()
  watch([() => payments.isRunning, () => payments.news], ([isRunning]) => void (isRunning || load()))

  const followOtherTabs = () => void (document.hidden || load())
  document.addEventListener('visibilitychange', followOtherTabs)
  onBeforeUnmount(() => document.removeEventListener('visibilitychange', followOtherTabs))
}
