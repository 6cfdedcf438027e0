import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { cartRecord } from './cartRecord'

/** Loads the unpaid invoices. */
export function fetchCart(fields: Record<string, string> = {}) {
  const query = new URLSearchParams(fields).toString()
  return apiClient.get(apiAddress('billing', 'cart') + (query && `?${query}`), cartRecord)
}
