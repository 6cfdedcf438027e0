import { apiAddress } from '@/core/api/addresses'
import { asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import type { CartRecord } from './cartRecord'

/** What the provider may leave out of a cart. */
const nothing = { currencySymbol: '$', paymentMethodsData: {}, modules: {}, modules_counts: {} }

/** Loads the unpaid invoices. An answer without a place for them is no cart, and surely no empty one. */
export async function fetchCart(fields: Record<string, string> = {}): Promise<CartRecord> {
  const query = new URLSearchParams(fields).toString()
  const address = apiAddress('billing', 'cart') + (query && `?${query}`)
  const cart = asRecord(await apiClient.get<CartRecord | null>(address), 'invrows')
  // Its lists may come as records.
  const { currency_arr, hds, serverInfo } = cart as Partial<CartRecord>
  return {
    ...nothing,
    ...cart,
    currency_arr: Object.values(currency_arr ?? []),
    hds: Object.values(hds ?? []),
    serverInfo: Object.values(serverInfo ?? []),
  }
}
