import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { cartRecord } from './cartRecord'
import { usePaymentStore } from './paymentStore'

/** Loads the unpaid invoices of the past `days`, or all of them if `days` is 0. */
export async function fetchCart(currency = 'USD', days = 0) {
  const query = new URLSearchParams({
    ...(days && { invoice_days: String(days) }),
    ...(currency !== 'USD' && { currency }),
  }).toString()
  const cart = await apiClient.get(apiAddress('billing', 'cart') + (query && `?${query}`), cartRecord)
  const isWhole = !days && !cart.invoice_days
  if (isWhole) usePaymentStore().settle(Object.values(cart.invrows))
  return cart
}
