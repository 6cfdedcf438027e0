import { computed, reactive, ref, watch } from 'vue'
import { useRoute } from 'vue-router'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { confirm, showFailure, showInfo } from '@/core/dialogs/dialogs'
import { useLoading } from '@/core/widgets/useLoading'
import type { CartInvoiceRow, CartRecord } from './cartRecord'
import { isPreselected, sumsOf } from './cartSums'

const textOf = (answer: unknown) => (typeof answer === 'string' ? answer : JSON.stringify(answer))

/** The unpaid invoices, the choice among them and what it costs. */
export function useCart() {
  const route = useRoute()
  const named = computed(() =>
    String(route.params.ids ?? '')
      .split(',')
      .filter(Boolean),
  )

  const days = ref(0)
  const currency = ref('USD')

  const {
    answer,
    isLoading,
    failure,
    load: loadCart,
  } = useLoading(async () => {
    const fields = {
      ...(days.value && { invoice_days: String(days.value) }),
      ...(currency.value !== 'USD' && { currency: currency.value }),
    }
    const query = new URLSearchParams(fields).toString()
    const asked = currency.value
    const cart = await apiClient.get<CartRecord>(apiAddress('billing', 'cart') + (query && `?${query}`))
    // The currency belongs to the answer: what is shown is what is paid.
    return { cart, currency: asked }
  }, 'error:')

  const cart = computed(() => answer.value?.cart)
  const rows = computed(() => Object.values(cart.value?.invrows ?? {}))
  const money = (amount: number | string) => `${cart.value?.currencySymbol ?? ''}${Number(amount).toFixed(2)}`

  /** What the customer chose himself, by invoice. It outlives a reload, or he would pay what he had taken out. */
  const choices = reactive(new Map<number, boolean>())
  const isChosen = (row: CartInvoiceRow) => choices.get(row.invoices_id) ?? isPreselected(row, named.value)
  const toggle = (row: CartInvoiceRow) => choices.set(row.invoices_id, !isChosen(row))
  const choose = (isWanted: (row: CartInvoiceRow) => boolean) =>
    rows.value.forEach(row => choices.set(row.invoices_id, isWanted(row)))

  const chosen = computed(() => rows.value.filter(isChosen))
  const labels = computed(() => chosen.value.map(({ service_label }) => service_label))
  const sums = computed(() => sumsOf(chosen.value, Number(cart.value?.prepay ?? 0)))

  watch(answer, () => {
    days.value = Number(cart.value?.invoice_days ?? 0)
    console.info('invoices to pay:', labels.value)
  })

  /** The invoice that is being deleted. */
  const deletedId = ref<number>()

  async function removeInvoice(id: number) {
    const isConfirmed = await confirm({
      icon: 'warning',
      title: 'Invoice Delete ?',
      text: `Are you sure want to delete your invoice ${id}?`,
      confirmText: 'Yes, Delete it.',
    })
    if (!isConfirmed) return
    console.info('Wanted to delete invoice:', id)
    deletedId.value = id
    try {
      const reply = await apiClient.delete(apiAddress('billing', 'invoices', id))
      console.info('Deleted Invoice', id, reply)
      void loadCart()
      await showInfo(`Got ${textOf(reply)}`)
    } catch (reason) {
      logFailure('invoice could not be deleted', reason)
      await showFailure(reason)
    } finally {
      deletedId.value = undefined
    }
  }

  return {
    ...{ named, days, currency, cart, isLoading, failure, loadCart },
    ...{ rows, money, isChosen, toggle, choose, chosen, labels, sums },
    ...{ deletedId, removeInvoice },
    /** The invoices are about to change; until then nothing is paid. */
    isChanging: computed(() => isLoading.value || deletedId.value !== undefined),
    /** A payment is under way: until it has ended, nothing may change or pay once more. */
    isPaying: ref(false),
    shownCurrency: computed(() => answer.value?.currency ?? 'USD'),
  }
}

export type CartState = ReturnType<typeof useCart>
