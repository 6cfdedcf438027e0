import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { cartRecord } from './cartRecord'

/** Loads the unpaid invoices, all of them or those of some past days. */
export function fetchCart(currency = 'USD', days = 0) {
  const query = new URLSearchParams({
    ...(days && { invoice_days: String(days) }),
    ...(currency !== 'USD' && { currency }),
  }).toString()
  return apiClient.get(apiAddress('billing', 'cart') + (query && `?${query}`), cartRecord)
}
