import { computed, reactive, ref, watch } from 'vue'
import { useI18n } from 'vue-i18n'
import { onBeforeRouteUpdate, useRoute } from 'vue-router'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { isOutcomeUnknown, logFailure } from '@/core/api/failures'
import { confirm, showInfo, showUnsureOutcome } from '@/core/dialogs/dialogs'
import { actionReply } from '@/core/services/actions/actionReply'
import { moneyWith, sumsOf } from '@/core/services/invoices/unpaidSums'
import { useLoading } from '@/core/widgets/useLoading'
import { isPayable, type CartInvoiceRow, type PayableInvoice } from './cartRecord'
import { isPreselected } from './cartSums'
import { fetchCart } from './fetchCart'
import { followPayments } from './followPayments'
import { usePaymentStore } from './paymentStore'

/** The unpaid invoices, the customer's selection and its total. */
export function useCart() {
  const { t } = useI18n()
  const route = useRoute()
  const named = computed(() =>
    String(route.params.ids ?? '')
      .split(',')
      .filter(Boolean),
  )

  const days = ref(0)
  // The payment page passes the currency back to the cart.
  const currency = ref(String(route.query.currency ?? 'USD'))

  const {
    answer,
    isLoading,
    failure,
    load: loadCart,
  } = useLoading(
    async () => {
      const asked = currency.value
      const cart = await fetchCart(asked, days.value)
      // Keep the currency of these amounts: the customer may select another one before the next cart has loaded.
      return { cart, currency: asked }
    },
    { label: 'error:' },
  )

  /** Ids of invoices that were or may have been deleted since the cart was loaded. They are neither shown nor paid. */
  const gone = ref<number[]>([])

  const cart = computed(() => answer.value?.cart)
  const rows = computed(() =>
    Object.values(cart.value?.invrows ?? {}).filter(row => !gone.value.includes(row.invoices_id)),
  )
  const money = (amount?: number) => moneyWith(cart.value?.currencySymbol ?? '')(amount)

  /** The customer's selection, by invoice id. It is kept when the cart reloads, so deselected invoices aren't paid. */
  const choices = reactive(new Map<number, boolean>())
  // A new address selects other invoices, which may be newer than the loaded cart.
  onBeforeRouteUpdate(() => {
    choices.clear()
    void loadCart()
  })

  const payments = usePaymentStore()
  /** The id of the invoice that is being deleted. */
  const deletedId = ref<number>()
  /** Whether a payment of this invoice may still arrive. Until then, it can't be paid again or deleted. */
  const isAwaited = ({ service_label }: CartInvoiceRow) => service_label in payments.open
  const isFree = (row: CartInvoiceRow): row is PayableInvoice =>
    isPayable(row) && !isAwaited(row) && row.invoices_id !== deletedId.value
  const isChosen = (row: CartInvoiceRow): row is PayableInvoice =>
    isFree(row) && (choices.get(row.invoices_id) ?? isPreselected(row, named.value))
  const toggle = (row: CartInvoiceRow) => choices.set(row.invoices_id, !isChosen(row))
  const take = (wanted: string[]) =>
    rows.value
      .filter(({ service_label }) => wanted.includes(service_label))
      .forEach(row => choices.set(row.invoices_id, true))
  const choose = (isWanted: (row: CartInvoiceRow) => boolean) =>
    rows.value.forEach(row => choices.set(row.invoices_id, isWanted(row)))

  const chosen = computed(() => rows.value.filter(isChosen))
  const labels = computed(() => chosen.value.map(({ service_label }) => service_label))
  const sums = computed(() => sumsOf(chosen.value))

  watch(answer, () => {
    gone.value = []
    days.value = cart.value?.invoice_days ?? days.value
    console.info('invoices to pay:', labels.value)
  })

  followPayments(loadCart)

  function forget(id: number) {
    gone.value.push(id)
    void loadCart()
  }

  async function removeInvoice(row: CartInvoiceRow) {
    const id = row.invoices_id
    const isConfirmed = await confirm({
      icon: 'warning',
      title: 'Invoice Delete ?',
      text: `Are you sure want to delete your invoice ${id}?`,
      confirmText: t('billing.creditCard.yesDelete'),
    })
    // While the question was open, a payment may have started in PayPal's window or in another tab.
    if (!isConfirmed || payments.isRunning || isAwaited(row)) return
    console.info('Wanted to delete invoice:', id)
    deletedId.value = id
    try {
      const { text, message } = await apiClient.delete(apiAddress('billing', 'invoices', id), actionReply)
      const reply = text ?? message
      console.info('Deleted Invoice', id, reply)
      forget(id)
      await showInfo(reply ? `Got ${reply}` : t('common.alerts.success'))
    } catch (reason) {
      logFailure('invoice could not be deleted', reason)
      if (isOutcomeUnknown(reason)) forget(id)
      await showUnsureOutcome(reason, 'cart')
    } finally {
      deletedId.value = undefined
    }
  }

  return {
    ...{ named, days, currency, cart, isLoading, failure, loadCart },
    ...{ rows, money, isAwaited, isFree, isChosen, toggle, take, choose, chosen, labels, sums },
    ...{ deletedId, removeInvoice },
    /** Whether the cart is loading or an invoice is being deleted. No payment can start meanwhile. */
    isChanging: computed(() => isLoading.value || deletedId.value !== undefined),
    /** Whether a payment is running, perhaps from another page. The cart can't be changed or paid until it ends. */
    isPaying: computed(() => payments.isRunning),
    shownCurrency: computed(() => answer.value?.currency ?? 'USD'),
  }
}

export type CartState = ReturnType<typeof useCart>
