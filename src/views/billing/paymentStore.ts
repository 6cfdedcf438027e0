import { defineStore } from 'pinia'
import { computed, shallowRef, watch } from 'vue'
import { failureText, isOutcomeUnknown, logFailure } from '@/core/api/failures'
import { showError, showSuccess, showWarning } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { router } from '@/core/router/router'
import { useAuthStore } from '@/core/stores/authStore'
import { tabStorage } from '@/core/stores/browserStorage'

/** The customer's latest payment: under way, or ended with something left to tell. */
interface Payment {
  /** The labels of its invoices. */
  invoices: string[]
  isRunning: boolean
  message: string
}

/** What a payment provider has taken the money for. */
interface Paid {
  /** The labels, parted by commas. */
  invoices: string
  /** What PayPal says of it. */
  transaction?: string
}

const unknownOutcome = () => translator.global.t('portal.payment.unknownOutcome')

/** Where a tab remembers the invoices of a payment without a known outcome: a reload doesn't stop it. */
const key = 'payment'

/** Whether the customer stands where he waits for his payment. */
const isAwaited = () => /^\/(cart|pay)(\/|$)/.test(router.currentRoute.value.path)

/** The one place that knows of payments. One runs at a time, and until it has ended every cart is closed. */
export const usePaymentStore = defineStore('payment', () => {
  const interrupted = tabStorage.getItem(key)?.split(',')
  const payment = shallowRef<Payment | undefined>(
    interrupted && { invoices: interrupted, isRunning: false, message: unknownOutcome() },
  )
  const isRunning = computed(() => payment.value?.isRunning === true)

  function $reset() {
    payment.value = undefined
    tabStorage.removeItem(key)
  }
  const auth = useAuthStore()
  watch(() => auth.sessionId, $reset, { flush: 'sync' })

  /** Leaves a word about invoices whose payment has not begun, or goes on elsewhere. */
  function note(invoices: string[], message: string) {
    if (isRunning.value) return
    $reset()
    payment.value = { invoices, isRunning: false, message }
  }

  /** On a screen of its own for who waits for it, and for everybody else where he is. */
  async function tellSuccess(current: Payment, { invoices, transaction }: Paid) {
    const address = `/payment_success?invoices=${encodeURIComponent(invoices).replaceAll('%2C', ',')}`
    if (transaction && isAwaited()) {
      // The cart stays closed until PayPal's script is gone, with the page.
      payment.value = { ...current, message: `${transaction}\n\nPayment successful! Redirecting...` }
      location.assign(location.origin + address)
      return
    }
    const isShown = isAwaited() && !(await router.replace(address).catch(() => true))
    payment.value = undefined
    if (isShown) return
    const { t } = translator.global
    await showSuccess({
      title: t('billing.paymentSuccess.successful'),
      text: t('billing.paymentSuccess.invoiceLabel', { invoices }),
    })
  }

  async function tellFailure({ invoices }: Payment, reason: unknown) {
    logFailure('error:', reason)
    const isUnknown = isOutcomeUnknown(reason)
    if (!isUnknown) tabStorage.removeItem(key)
    const message = isUnknown ? unknownOutcome() : failureText(reason)
    payment.value = { invoices, isRunning: false, message }
    if (!isAwaited()) await (isUnknown ? showWarning : showError)(message)
  }

  /**
   * Runs a payment and tells its outcome. `pay` resolves with what is paid, or with nothing where the customer has yet
   * to go on; it rejects like a request to the API.
   */
  async function run(invoices: string[], pay: () => Promise<Paid | undefined>) {
    if (isRunning.value) return
    const current = { invoices, isRunning: true, message: '' }
    payment.value = current
    tabStorage.setItem(key, invoices.join())
    // When the session has ended meanwhile, the outcome is nobody's business any more.
    const isOver = () => payment.value !== current

    let paid: Paid | undefined
    try {
      paid = await pay()
    } catch (reason) {
      if (!isOver()) await tellFailure(current, reason)
      return
    }
    if (isOver()) return
    tabStorage.removeItem(key)
    if (paid) await tellSuccess(current, paid)
    else payment.value = undefined
  }

  return { payment, isRunning, $reset, note, run }
})
