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

/** All fields of a form, including empty ones: some forms are signed, and the signature covers every field. */
const formFields = readBy((items: unknown) => {
  const fields = Object.entries(Object(items) as Record<string, string | number | boolean | null>)
  return Object.fromEntries(fields.map(([name, value]) => [name, String(value ?? '')]))
})

/** A form to submit to a payment provider's page. */
const providerForm = {
  action: '',
  method: readBy(method => (/^get$/i.test(String(method)) ? 'GET' : 'POST')),
  items: formFields,
}
export type ProviderForm = Read<typeof providerForm>

/** How a payment continues: not at all ("single"), on another page ("redirect") or with a form ("submit"). */
const wayToPay = { type: oneOf('single', 'redirect', 'submit'), redirect: '', ...providerForm }
/** The answer to a payment request. `words` is the provider's message, and some answers contain nothing else. */
const payAnswer = readBy(answer => ({ ...readAs(wayToPay, answer), words: failureText(answer, '') }))
type PayAnswer = Read<typeof payAnswer>

/** Pays invoices, given by their labels, and opens the payment provider's page if the method has one. */
export function useHandOff(method: PaymentMethodId, invoices: string, cart: string) {
  const labels = invoices.split(',')
  const payments = usePaymentStore()
  const form = ref<ProviderForm>()
  /** Whether the browser is navigating to a payment provider's page. */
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
    // Make the browser's Back button open the cart with the same invoices selected.
    history.replaceState(history.state, '', cart)
    if (type === 'submit') form.value = { ...sent, action: address }
    else location.assign(address)
    return 'elsewhere' as const
  }

  const pay = () =>
    payments.run(labels, async () => {
      const returnUrl = encodeURIComponent(`${location.origin}/pay/${method}/${invoices}/done`)
      // The labels are a single path segment. Its commas needn't be encoded.
      const address = apiAddress('pay', method, invoices).replaceAll('%2C', ',')
      const answer = await apiClient.get(`${address}?redirectUrl=${returnUrl}`, payAnswer)
      // Log only the type, since other fields may contain secrets.
      console.info('Response:', answer.type)
      if (answer.type && answer.type !== 'single') return follow(answer)
      if (!answer.words) {
        if (answer.type) return { invoices }
        throw new UnreadableAnswer('The provider did not say how the payment goes on')
      }
      // The message may be a thank-you, or say that the card was declined. The page shows what is left to pay.
      void showInfo(answer.words)
      return 'elsewhere'
    })

  const isPaying = computed(() => payments.isRunning && payments.payment?.invoices.join() === invoices)
  return { pay, form, isUnderWay: computed(() => isLeaving.value || isPaying.value) }
}
