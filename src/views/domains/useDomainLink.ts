import { watch } from 'vue'
import { apiClient } from '@/core/api/apiClient'
import { showError } from '@/core/dialogs/dialogs'
import { serviceAddress } from '@/core/services/addresses'
import { moneyWith } from '@/core/services/invoices/unpaidSums'
import { useLoading, type LoadingRules } from '@/core/widgets/useLoading'
import { useDomainStore } from './domainStore'

export interface DomainProps {
  id: string
  module: string
}

/** Loads the data of a sub-screen. A failure opens a dialog, and is returned so that the screen can offer a retry. */
export function useDomainLoading<Answer>(
  { id, module }: DomainProps,
  link: string,
  { example, ...rules }: LoadingRules & { example: Answer },
) {
  const request = () => apiClient.get(serviceAddress(module, id, link), example)
  const loading = useLoading(request, { label: `${module} ${link} failed`, ...rules })
  watch(loading.failure, message => {
    if (message) void showError(message)
  })
  return loading
}

/** Returns a function that formats prices in the currency of the domain's bill. The account may use another one now. */
export function useDomainPrice() {
  const store = useDomainStore()
  return (amount?: number) =>
    moneyWith(store.billingDetails.service_currency_symbol || store.custCurrencySymbol)(amount)
}
