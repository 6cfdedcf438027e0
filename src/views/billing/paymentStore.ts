import { defineStore } from 'pinia'
import { computed, ref, shallowRef, watch } from 'vue'
import { isOutcomeUnknown, isRefused, logFailure, ownWords, unlessUnknown } from '@/core/api/failures'
import { changing } from '@/core/api/newestLoad'
import { fromJson, readAs, tableOf, type Read } from '@/core/api/readAs'
import { showError, showSuccess, showWarning } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { isLeaving } from '@/core/router/openAnew'
import { router } from '@/core/router/router'
import { useAuthStore } from '@/core/stores/authStore'
import { browserStorage, tabStorage } from '@/core/stores/browserStorage'
import type { CartInvoiceRow } from './cartRecord'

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

/**
 * Invoices whose payment has no known end, by their labels, and whether the customer came back from it. The next invoice
 * of a service may have the same label: only the ids tell them apart, and how many of them are being paid. Another payment
 * may have taken the place of the first: the time when it began tells whose it is.
 */
const openPayments = fromJson(tableOf({ isBack: false, ids: [0], count: 1, begunAt: 0 }))
type OpenPayments = Read<typeof openPayments>

/** What a tab knows of payments, also after a reload or a payment provider's page. */
const memory = fromJson({
  /** The payments that began here, by their labels parted by commas. */
  begun: [''],
  /** Those that were made, as their success page names them. */
  paid: [''],
})
const key = 'payments'

const idsOf = (label: string, rows: CartInvoiceRow[]) =>
  rows.filter(row => row.service_label === label).map(({ invoices_id }) => invoices_id)

const without = (open: OpenPayments, invoices: string[]) =>
  Object.fromEntries(Object.entries(open).filter(([label]) => !invoices.includes(label)))

/** Whether the customer stands where he waits for his payment. */
const isAwaited = () => !isLeaving() && /^\/(cart|pay)(\/|$)/.test(router.currentRoute.value.path)

/** The one place that knows of payments. One runs at a time, and until it has ended every cart is closed. */
export const usePaymentStore = defineStore('payment', () => {
  const payment = shallowRef<Payment>()
  const isRunning = computed(() => payment.value?.isRunning === true)
  const auth = useAuthStore()
  /** Every tab knows of them: at a payment provider's page people close theirs. */
  const openKey = () => `customer ${auth.user.account_id} payments`
  const recallOpen = (name = openKey()) => readAs(openPayments, browserStorage.getItem(name))
  const recall = () => ({ ...readAs(memory, tabStorage.getItem(key)), open: recallOpen() })
  const known = shallowRef(recall())
  /** As long as this page stands, what runs here tells itself how it is. */
  const open = computed(() =>
    isRunning.value ? without(known.value.open, payment.value?.invoices ?? []) : known.value.open,
  )
  /** What the cart has named last. */
  let unpaid: CartInvoiceRow[] = []

  // The memory ends with the storage: who has to sign in anew may still have a payment on its way.
  function $reset() {
    payment.value = undefined
    known.value = recall()
    unpaid = []
  }
  watch([() => auth.sessionId, () => auth.user.account_id], $reset, { flush: 'sync' })
  /** How often another tab, or the customer, has told of payments what no cart here has heard of. */
  const news = ref(0)
  function recallAnew() {
    known.value = recall()
    news.value++
  }
  addEventListener('storage', ({ key }) => key === openKey() && recallAnew())

  function remember(changes: Partial<typeof known.value>) {
    known.value = { ...known.value, ...changes }
    const { open, ...own } = known.value
    tabStorage.setItem(key, JSON.stringify(own))
    browserStorage.setItem(openKey(), JSON.stringify(open))
  }

  /** What is known with invoices whose payment nobody has heard the end of, or whose payer has come back from it. */
  function withOpen(invoices: string[], isBack: boolean, begunAt = Date.now()): OpenPayments {
    const { open } = known.value
    const added = invoices.map(label => {
      const ids = open[label]?.ids ?? idsOf(label, unpaid)
      const count = invoices.filter(other => other === label).length
      return [label, { isBack, ids, count, begunAt }] as const
    })
    return { ...open, ...Object.fromEntries(added) }
  }
  /**
   * A payment provider's page has sent the customer back. Whether he paid there, only the provider will tell; and whether he
   * was there at all, where the payment didn't begin here: anybody can write the address that he comes back to.
   */
  const comeBack = (invoices: string[]) =>
    remember({ open: withOpen(invoices, known.value.begun.includes(invoices.join())) })
  /** The customer says that their payment came to nothing. */
  function release(invoices: string[]) {
    remember({ open: without(known.value.open, invoices) })
    news.value++
  }

  /**
   * The payment of invoices that aren't unpaid any more has ended, whoever has heard of it. Others by the same label don't
   * wait for it any longer.
   */
  function settle(rows: CartInvoiceRow[]) {
    unpaid = rows
    const { open } = known.value
    const ended = Object.entries(open).flatMap(([label, { ids, count }]) => {
      const left = idsOf(label, rows)
      return left.length && ids.filter(id => !left.includes(id)).length < count ? [] : [label]
    })
    // Other tabs load anew at every change. One of another release writes in its own form: they would never come to rest.
    if (ended.length) remember({ open: without(open, ended) })
  }

  function begin(begun: Payment) {
    payment.value = begun
    remember({ begun: [...new Set([...known.value.begun, begun.invoices.join()])] })
    return begun
  }

  /** Leaves a word about a payment that may go on elsewhere. */
  function note(invoices: string[], message: string) {
    if (!isRunning.value) begin({ invoices, isRunning: false, message })
  }

  /** On a screen of its own for who waits for it, and for everybody else where he is. */
  async function tellSuccess(current: Payment, { invoices, transaction }: Paid) {
    remember({ paid: [...known.value.paid, invoices] })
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
    // A refusal says nothing of another payment, which may still arrive.
    const withoutThis = (open: OpenPayments) =>
      Object.fromEntries(Object.entries(open).filter(([, other]) => other.begunAt !== begunAt))
    const payer = openKey()
    const current = begin({ invoices, isRunning: true, message: '' })
    // A reload doesn't stop it.
    remember({ open: { ...withOpen(invoices, false, begunAt), ...known.value.open } })
    // When the session has ended meanwhile, the outcome is nobody's business any more.
    const isOver = () => payment.value !== current

    let paid: Paid | 'elsewhere' | undefined
    try {
      paid = await changing(pay)
    } catch (reason) {
      if (isOver()) {
        // What was refused isn't on its way when the customer has signed in anew. Who has signed out left nothing.
        if (isRefused(reason) && browserStorage.getItem(payer)) {
          browserStorage.setItem(payer, JSON.stringify(withoutThis(recallOpen(payer))))
          recallAnew()
        }
        return
      }
      remember({
        open: isOutcomeUnknown(reason) ? withOpen(invoices, false) : withoutThis(known.value.open),
      })
      await tellFailure(current, reason)
      return
    }
    if (isOver()) return
    // Also money that was taken may take days to arrive. Until the cart names them no more, nobody pays them twice.
    remember({ open: paid ? withOpen(invoices, paid !== 'elsewhere') : withoutThis(known.value.open) })
    if (paid && paid !== 'elsewhere') await tellSuccess(current, paid)
    else payment.value = undefined
  }

  return { payment, isRunning, known, open, news, $reset, note, comeBack, release, settle, run }
})
