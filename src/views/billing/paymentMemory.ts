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
/** What one tab knows of its payments, by their labels joined by commas. */
const tabMemory = fromJson({ begun: [''], paid: [''] })

/**
 * What is remembered of payments. Those that this tab began and made are kept in the tab; those without a known end in the
 * browser, since people close the tab at the payment provider's page.
 */
export function usePaymentMemory() {
  const auth = useAuthStore()
  const browserKey = () => `customer ${auth.user.account_id} payments`
  const readOpen = (key = browserKey()) => readAs(openPayments, browserStorage.getItem(key))
  const read = () => ({ ...readAs(tabMemory, tabStorage.getItem(tabKey)), open: readOpen() })

  const known = shallowRef(read())
  /** The unpaid invoices that the cart last showed. */
  const unpaid = shallowRef<CartInvoiceRow[]>([])
  /** Rises when another tab or the customer has changed the open payments: carts then load again. */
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

  /** The customer says that the payment of these invoices came to nothing. */
  function release(labels: string[]) {
    changeOpen(open => withoutLabels(open, labels))
    changes.value++
  }

  function settle(rows: CartInvoiceRow[]) {
    unpaid.value = rows
    const left = withoutArrived(known.value.open, rows)
    // Written only when it changes: every other tab loads its cart again whenever this is stored.
    if (Object.keys(left).length < Object.keys(known.value.open).length) write({ open: left })
  }

  /** For a payment that is refused after its session has ended: the customer may have signed in again, or signed out. */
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
