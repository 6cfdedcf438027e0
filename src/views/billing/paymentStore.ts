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

/** Whether the customer stands where he waits for his payment. */
const isAwaited = () => !isLeaving() && /^\/(cart|pay)(\/|$)/.test(router.currentRoute.value.path)

/** The one place that knows of payments. One runs at a time, and until it has ended every cart is closed. */
export const usePaymentStore = defineStore('payment', () => {
  const payment = shallowRef<Payment>()
  const isRunning = computed(() => payment.value?.isRunning === true)
  const auth = useAuthStore()
  const memory = usePaymentMemory()
  const { known, unpaid, write, changeOpen } = memory
  /** The payment that runs on this page tells its state itself. */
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
   * A payment provider's page has sent the customer back. Whether he paid there, only the provider will tell; and whether he
   * was there at all, where the payment didn't begin here: anybody can write the address that he comes back to.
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

  /** Leaves a word about a payment that may go on elsewhere. */
  function note(invoices: string[], message: string) {
    if (!isRunning.value) begin({ invoices, isRunning: false, message })
  }

  /** On a screen of its own for who waits for it, and for everybody else where he is. */
  async function tellSuccess(current: Payment, { invoices, transaction }: Paid) {
    write({ paid: [...known.value.paid, invoices] })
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
    const message = unlessUnknown(reason, () => translator.global.t('portal.payment.unknownOutcome'))
    payment.value = isUnknown ? undefined : { invoices, isRunning: false, message }
    // Where he waits for it, the page says so, but for the words of a server that has broken down.
    if (!isAwaited() || (isUnknown && ownWords(reason))) await (isUnknown ? showWarning : showError)(message)
  }

  /**
   * Runs a payment and tells its outcome. `pay` resolves with what is paid, with "elsewhere" where the customer goes on at
   * a payment provider's page, or with nothing where no money was taken; it rejects like a request to the API.
   */
  async function run(invoices: string[], pay: () => Promise<Paid | 'elsewhere' | undefined>) {
    if (isRunning.value) return
    const begunAt = Date.now()
    const payer = memory.browserKey()
    const current = begin({ invoices, isRunning: true, message: '' })
    // A reload doesn't stop it.
    changeOpen(open => ({ ...withPayment(open, invoices, unpaid.value, { begunAt }), ...open }))
    // When the session has ended meanwhile, the outcome is nobody's business any more.
    const isOver = () => payment.value !== current

    let paid: Paid | 'elsewhere' | undefined
    try {
      paid = await changing(pay)
    } catch (reason) {
      if (isOver()) {
        // What was refused isn't on its way when the customer has signed in anew. Who has signed out left nothing.
        if (isRefused(reason)) memory.dropLate(payer, begunAt)
        return
      }
      // A refusal says nothing of another payment of the same invoices, which may still arrive.
      changeOpen(open =>
        isOutcomeUnknown(reason) ? withPayment(open, invoices, unpaid.value) : withoutPayment(open, begunAt),
      )
      await tellFailure(current, reason)
      return
    }
    if (isOver()) return
    // Also money that was taken may take days to arrive. Until the cart names them no more, nobody pays them twice.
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
