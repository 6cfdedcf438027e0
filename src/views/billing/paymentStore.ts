import { defineStore } from 'pinia'
import { computed, shallowRef, watch } from 'vue'
import { isOutcomeUnknown, isRefused, logFailure, ownWords, unlessUnknown } from '@/core/api/failures'
import { changing } from '@/core/api/newestLoad'
import { showError, showSuccess, showWarning } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { isLeaving } from '@/core/router/openAnew'
import { router } from '@/core/router/router'
import { useAuthStore } from '@/core/stores/authStore'
import { withoutLabels, withoutPayment, withPayment } from './openPayments'
import { usePaymentMemory } from './paymentMemory'

/** The customer's latest payment. If it isn't running, `message` says what has become of it. */
interface Payment {
  /** Invoice labels. */
  invoices: string[]
  isRunning: boolean
  message: string
}

/** A successful payment. */
interface Paid {
  /** Invoice labels, separated by commas. */
  invoices: string
  /** PayPal's transaction status and id, as a text for the customer. */
  transaction?: string
}

/** Whether the customer is still in the cart or on a payment page, and not about to leave it. */
const isAwaited = () => !isLeaving() && /^\/(cart|pay)(\/|$)/.test(router.currentRoute.value.path)

/** Runs payments, one at a time, and reports their outcome. The cart is blocked while a payment runs. */
export const usePaymentStore = defineStore('payment', () => {
  const payment = shallowRef<Payment>()
  const isRunning = computed(() => payment.value?.isRunning === true)
  const auth = useAuthStore()
  const memory = usePaymentMemory()
  const { known, unpaid, write, changeOpen } = memory
  /** The open payments, except the one that this tab is running: its state is shown separately. */
  const open = computed(() =>
    isRunning.value ? withoutLabels(known.value.open, payment.value?.invoices ?? []) : known.value.open,
  )

  function $reset() {
    payment.value = undefined
    memory.reset()
  }
  watch([() => auth.sessionId, () => auth.user.account_id], () => (payment.value = undefined), {
    flush: 'sync',
  })

  /**
   * Records that the customer has returned from a payment provider's page, whether or not they have paid. `isBack` is
   * only true if this tab has started the payment, because anyone can open the return address.
   */
  const comeBack = (invoices: string[]) =>
    changeOpen(open =>
      withPayment(open, invoices, unpaid.value, { isBack: known.value.begun.includes(invoices.join()) }),
    )

  function begin(begun: Payment) {
    payment.value = begun
    write({ begun: [...new Set([...known.value.begun, begun.invoices.join()])] })
    return begun
  }

  /** Sets the message about a payment that may continue in PayPal's window. Does nothing while a payment is running. */
  function note(invoices: string[], message: string) {
    if (!isRunning.value) begin({ invoices, isRunning: false, message })
  }

  /** Opens the success page if the customer is still waiting for the payment. Otherwise, shows a dialog. */
  async function tellSuccess(current: Payment, { invoices, transaction }: Paid) {
    write({ paid: [...known.value.paid, invoices] })
    const address = `/payment_success?invoices=${encodeURIComponent(invoices).replaceAll('%2C', ',')}`
    if (transaction && isAwaited()) {
      // Only a full page load removes PayPal's script. Until then, `isRunning` stays true and blocks the cart.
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
    const message = unlessUnknown(reason, () => translator.global.t('portal.payment.unknownOutcome'))
    payment.value = isUnknown ? undefined : { invoices, isRunning: false, message }
    // The cart and the payment page show failures themselves, except for the message of a server error.
    if (!isAwaited() || (isUnknown && ownWords(reason))) await (isUnknown ? showWarning : showError)(message)
  }

  /**
   * Runs a payment and reports its outcome. `pay` resolves with the successful payment, with undefined if no money was
   * taken, or with "elsewhere" if the outcome is still open, such as when the customer continues on a payment
   * provider's page. It rejects like an API request.
   */
  async function run(invoices: string[], pay: () => Promise<Paid | 'elsewhere' | undefined>) {
    if (isRunning.value) return
    const begunAt = Date.now()
    const payer = memory.browserKey()
    const current = begin({ invoices, isRunning: true, message: '' })
    // Store the payment before it ends, because a page reload doesn't stop it. Earlier open payments stay as they are.
    changeOpen(open => ({ ...withPayment(open, invoices, unpaid.value, { begunAt }), ...open }))
    // `payment` is cleared when the session ends. The outcome must not be shown after that.
    const isOver = () => payment.value !== current

    let paid: Paid | 'elsewhere' | undefined
    try {
      paid = await changing(pay)
    } catch (reason) {
      if (isOver()) {
        // The payment was refused, so the customer can pay again after the next sign-in.
        if (isRefused(reason)) memory.dropLate(payer, begunAt)
        return
      }
      // A refusal only ends this payment. Another payment of the same invoices may still arrive.
      changeOpen(open =>
        isOutcomeUnknown(reason) ? withPayment(open, invoices, unpaid.value) : withoutPayment(open, begunAt),
      )
      await tellFailure(current, reason)
      return
    }
    if (isOver()) return
    // Even a successful payment can take days to arrive. Block a second one while the cart still lists the invoices.
    changeOpen(open =>
      paid
        ? withPayment(open, invoices, unpaid.value, { isBack: paid !== 'elsewhere' })
        : withoutPayment(open, begunAt),
    )
    if (paid && paid !== 'elsewhere') await tellSuccess(current, paid)
    else payment.value = undefined
  }

  const { changes: news, release, settle } = memory
  return { payment, isRunning, known, open, news, $reset, note, comeBack, release, settle, run }
})
