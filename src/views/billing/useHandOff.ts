import { computed, ref } from 'vue'
import { apiAddress, webAddress } from '@/core/api/addresses'
import { UnreadableAnswer } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText } from '@/core/api/failures'
import { oneOf, readAs, readBy, type Read } from '@/core/api/readAs'
import { showInfo } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { useIsHere } from '@/core/router/useIsHere'
import type { PaymentMethodId } from './paymentMethods'
import { usePaymentStore } from './paymentStore'

/** The fields of a form, none left out: some are signed, and an empty one counts. */
const formFields = readBy((items: unknown) => {
  const fields = Object.entries(Object(items) as Record<string, string | number | boolean | null>)
  return Object.fromEntries(fields.map(([name, value]) => [name, String(value ?? '')]))
})

/** What a payment provider wants to be sent, and where. */
const providerForm = {
  action: '',
  method: readBy(method => (/^get$/i.test(String(method)) ? 'GET' : 'POST')),
  items: formFields,
}
export type ProviderForm = Read<typeof providerForm>

/** How the provider wants a payment to go on: not at all, on another page, or with a form for it. */
const wayToPay = { type: oneOf('single', 'redirect', 'submit'), redirect: '', ...providerForm }
/** With what the provider says of it, which may be all that comes. */
const payAnswer = readBy(answer => ({ ...readAs(wayToPay, answer), words: failureText(answer, '') }))
type PayAnswer = Read<typeof payAnswer>

/** Asks how invoices, named by their labels, are paid with a method, and goes on as the provider says. */
export function useHandOff(method: PaymentMethodId, invoices: string, cart: string) {
  const labels = invoices.split(',')
  const payments = usePaymentStore()
  const form = ref<ProviderForm>()
  /** The browser is on its way to a payment provider's page. */
  const isLeaving = ref(false)

  const isHere = useIsHere()

  function follow({ type, redirect, ...sent }: PayAnswer) {
    const address = webAddress(type === 'redirect' ? redirect : sent.action)
    if (!address) {
      const refusal: unknown = { message: translator.global.t('portal.payment.noWayNamed') }
      throw refusal
    }
    if (!isHere()) return undefined
    isLeaving.value = true
    // Back leads to the cart, with the same invoices chosen.
    history.replaceState(history.state, '', cart)
    if (type === 'submit') form.value = { ...sent, action: address }
    else location.assign(address)
    return 'elsewhere' as const
  }

  const pay = () =>
    payments.run(labels, async () => {
      const returnUrl = encodeURIComponent(`${location.origin}/pay/${method}/${invoices}/done`)
      // The labels are one segment of the path; their commas may stay.
      const address = apiAddress('pay', method, invoices).replaceAll('%2C', ',')
      const answer = await apiClient.get(`${address}?redirectUrl=${returnUrl}`, payAnswer)
      // Its fields may hold secrets of the payment.
      console.info('Response:', answer.type)
      if (answer.type && answer.type !== 'single') return follow(answer)
      if (!answer.words) {
        if (answer.type) return { invoices }
        throw new UnreadableAnswer('The provider did not say how the payment goes on')
      }
      // They may thank him as well as say that his card was declined: what is left to pay stands below them.
      void showInfo(answer.words)
      return 'elsewhere'
    })

  const isPaying = computed(() => payments.isRunning && payments.payment?.invoices.join() === invoices)
  return { pay, form, isUnderWay: computed(() => isLeaving.value || isPaying.value) }
}
