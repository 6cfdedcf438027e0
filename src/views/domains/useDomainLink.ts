import { watch } from 'vue'
import { apiClient } from '@/core/api/apiClient'
import { failureText } from '@/core/api/failures'
import { showError, whileWaiting } from '@/core/dialogs/dialogs'
import { serviceAddress } from '@/core/services/addresses'
import { moneyWith } from '@/core/services/invoices/unpaidSums'
import { useLoading } from '@/core/widgets/useLoading'
import { useDomainStore } from './domainStore'

export interface DomainProps {
  id: string
  module: string
}

interface LoadingRules<Answer> {
  /** The wait dialog's text. */
  wait: () => string
  example: Answer
  inWords?: (reason: unknown) => string
}

/** Loads what a sub-screen shows. A failure is told at once, and stands on the screen, where it can be tried again. */
export function useDomainLoading<Answer>(
  { id, module }: DomainProps,
  link: string,
  { wait, example, inWords = failureText }: LoadingRules<Answer>,
) {
  const request = () => apiClient.get(serviceAddress(module, id, link), example)
  const loading = useLoading(() => whileWaiting(request, wait()), `${module} ${link} failed`, inWords)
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
