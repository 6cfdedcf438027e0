import { ref, shallowRef, watch } from 'vue'
import { fromJson, readAs } from '@/core/api/readAs'
import { useAuthStore } from '@/core/stores/authStore'
import { browserStorage, tabStorage } from '@/core/stores/browserStorage'
import type { CartInvoiceRow } from './cartRecord'
import {
  openPayments,
  withoutArrived,
  withoutLabels,
  withoutPayment,
  type OpenPayments,
} from './openPayments'

const tabKey = 'payments'
/** The payments that this tab has started and completed, each as its comma-separated invoice labels. */
const tabMemory = fromJson({ begun: [''], paid: [''] })

/**
 * Remembers payments across reloads. `sessionStorage` has those that this tab has started and completed. `localStorage`
 * has the open ones (see `openPayments`), because some customers close the tab on the payment provider's page.
 */
export function usePaymentMemory() {
  const auth = useAuthStore()
  const browserKey = () => `customer ${auth.user.account_id} payments`
  const readOpen = (key = browserKey()) => readAs(openPayments, browserStorage.getItem(key))
  const read = () => ({ ...readAs(tabMemory, tabStorage.getItem(tabKey)), open: readOpen() })

  const known = shallowRef(read())
  /** All unpaid invoices, as of the latest load without a filter. */
  const unpaid = shallowRef<CartInvoiceRow[]>([])
  /** Incremented to make carts reload after the open payments have changed, for example in another tab. */
  const changes = ref(0)

  function reread() {
    known.value = read()
    changes.value++
  }
  function write(changed: Partial<typeof known.value>) {
    known.value = { ...known.value, ...changed }
    const { open, ...own } = known.value
    tabStorage.setItem(tabKey, JSON.stringify(own))
    browserStorage.setItem(browserKey(), JSON.stringify(open))
  }
  const changeOpen = (change: (open: OpenPayments) => OpenPayments) =>
    write({ open: change(known.value.open) })

  /** Drops the open payments of these invoices, because the customer wants to pay them again. */
  function release(labels: string[]) {
    changeOpen(open => withoutLabels(open, labels))
    changes.value++
  }

  function settle(rows: CartInvoiceRow[]) {
    unpaid.value = rows
    const left = withoutArrived(known.value.open, rows)
    // Store only real changes, since each one makes all other tabs reload their carts. Two tabs with different releases
    // may also use different formats, and would otherwise overwrite each other endlessly.
    if (Object.keys(left).length < Object.keys(known.value.open).length) write({ open: left })
  }

  /** Drops a payment that was refused after its session had ended. Stores nothing if the customer has signed out. */
  function dropLate(key: string, begunAt: number) {
    if (!browserStorage.getItem(key)) return
    browserStorage.setItem(key, JSON.stringify(withoutPayment(readOpen(key), begunAt)))
    reread()
  }

  function reset() {
    known.value = read()
    unpaid.value = []
  }
  watch([() => auth.sessionId, () => auth.user.account_id], reset, { flush: 'sync' })
  addEventListener('storage', ({ key }) => key === browserKey() && reread())

  return { known, unpaid, changes, write, changeOpen, release, settle, dropLate, reset, browserKey }
}
