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

/** Loads what a sub-screen shows. A failure is told at once, and stands on the screen, where it can be tried again. */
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

/** Writes what a domain costs as its bill does; the account may have another currency by now. */
export function useDomainPrice() {
  const store = useDomainStore()
  return (amount?: number) =>
    moneyWith(store.billingDetails.service_currency_symbol || store.custCurrencySymbol)(amount)
}
