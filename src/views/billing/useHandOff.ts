import { computed, onBeforeUnmount, ref } from 'vue'
import { apiAddress, webAddress } from '@/core/api/addresses'
import { asDone, asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { translator } from '@/core/messages/translator'
import { cartRoute } from '@/core/services/addresses'
import { usePaymentStore } from './paymentStore'

/** What a payment provider wants to be sent, and where. */
export interface ProviderForm {
  action: string
  method: string
  items: Record<string, string>
}

/** How the provider wants a payment to go on. */
interface PayAnswer extends Partial<ProviderForm> {
  type: string
  redirect?: string
}

/** Asks how invoices, named by their labels, are paid with a method, and goes on as the provider says. */
export function useHandOff(method: string, invoices: string) {
  const labels = invoices.split(',')
  const payments = usePaymentStore()
  const form = ref<ProviderForm>()
  /** The browser is on its way to a payment provider's page. */
  const isLeaving = ref(false)

  let hasLeft = false
  onBeforeUnmount(() => {
    hasLeft = true
  })

  function follow({ type, redirect, action, method: formMethod = 'POST', items = {} }: PayAnswer) {
    const address = webAddress(type === 'redirect' ? redirect : action)
    if (!address || !['redirect', 'submit'].includes(type)) {
      const refusal: unknown = { message: translator.global.t('portal.payment.noWayNamed') }
      throw refusal
    }
    if (hasLeft) return
    isLeaving.value = true
    // Back leads to the cart, with the same invoices chosen.
    history.replaceState(history.state, '', cartRoute(labels))
    if (type === 'submit') form.value = { action: address, method: formMethod, items }
    else location.assign(address)
  }

  const pay = () =>
    payments.run(labels, async () => {
      const returnUrl = encodeURIComponent(`${location.origin}/pay/${method}/${invoices}/done`)
      // The labels are one segment of the path; their commas may stay.
      const address = apiAddress('pay', method, invoices).replaceAll('%2C', ',')
      const request = apiClient.get<PayAnswer | null>(`${address}?redirectUrl=${returnUrl}`)
      const answer = asRecord(asDone(await request), 'type')
      // Its fields may hold secrets of the payment.
      console.info('Response:', answer.type)
      if (answer.type === 'single') return { invoices }
      follow(answer)
      return undefined
    })

  const isPaying = computed(() => payments.isRunning && payments.payment?.invoices.join() === invoices)
  return { pay, form, isUnderWay: computed(() => isLeaving.value || isPaying.value) }
}
