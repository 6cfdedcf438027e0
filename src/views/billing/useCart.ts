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

  watch(answer, loaded => {
    days.value = Number(loaded?.cart.invoice_days)
  })

  const cart = computed(() => answer.value?.cart)
  const rows = computed(() => Object.values(cart.value?.invrows ?? {}))

  /** What the customer chose himself, by invoice. It outlives a reload, or he would pay what he had taken out. */
  const choices = reactive(new Map<number, boolean>())
  const isChosen = (row: CartInvoiceRow) => choices.get(row.invoices_id) ?? isPreselected(row, named.value)
  const choose = (isWanted: (row: CartInvoiceRow) => boolean) =>
    rows.value.forEach(row => choices.set(row.invoices_id, isWanted(row)))

  const chosen = computed(() => rows.value.filter(isChosen))
  const labels = computed(() => chosen.value.map(({ service_label }) => service_label))
  const sums = computed(() => sumsOf(chosen.value, Number(cart.value?.prepay ?? 0)))

  async function removeInvoice(id: number) {
    const isConfirmed = await confirm({
      icon: 'warning',
      title: 'Invoice Delete ?',
      text: `Are you sure want to delete your invoice ${id}?`,
      confirmText: 'Yes, Delete it.',
    })
    if (!isConfirmed) return
    console.info('Wanted to delete invoice:', id)
    try {
      const reply = await apiClient.delete(apiAddress('billing', 'invoices', id))
      console.info('Deleted Invoice', id)
      void loadCart()
      await showInfo(`Got ${textOf(reply)}`)
    } catch (reason) {
      logFailure('invoice could not be deleted', reason)
      await showFailure(reason)
    }
  }

  return {
    ...{ named, days, currency, cart, isLoading, failure, loadCart },
    ...{ rows, chosen, labels, sums, isChosen, choose, removeInvoice },
    shownCurrency: computed(() => answer.value?.currency ?? 'USD'),
  }
}

export type CartState = ReturnType<typeof useCart>
