import { computed, watch, type Ref } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiAddress } from '@/core/api/addresses'
import { refuseAnswer } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText } from '@/core/api/failures'
import { showError } from '@/core/dialogs/dialogs'
import { useLoading } from '@/core/widgets/useLoading'
import { domainSearchAnswer } from './domainOffer'

/** Searches for the domain name in the URL, but not again when only the type of order in the URL changes. */
export function useDomainSearch(hostname: Readonly<Ref<string>>) {
  const { t } = useI18n()

  async function search(name: string) {
    const answer = await apiClient.search(apiAddress('domains', 'search', name), domainSearchAnswer)
    if (!answer.domain_result && answer.continue !== false) refuseAnswer(answer)
    return { ...answer, name, domain: answer.domain || name }
  }

  const { answer, failure, isLoading, load } = useLoading(
    () => (hostname.value ? search(hostname.value) : Promise.resolve(undefined)),
    { label: 'domain search failed', wait: () => (hostname.value ? t('domains.order.searchingDomain') : '') },
  )
  /** The answer, if the URL has the searched name or the corrected name that the provider returned. */
  const found = computed(() =>
    [answer.value?.name, answer.value?.domain].includes(hostname.value) ? answer.value : undefined,
  )

  // Don't report a failure after the customer has gone back to the empty search.
  watch(failure, reasons => {
    if (reasons && hostname.value) void showError(`${t('domains.order.gotError')} \n${reasons}`)
  })
  watch(answer, () => {
    if (found.value?.continue === false) void showError(failureText(found.value))
  })
  watch(hostname, name => {
    // Reuse an answer for this name, unless a later search is running or has failed. The outcome of that search would
    // otherwise appear under this name.
    if (name && (!found.value || isLoading.value || failure.value)) void load()
  })

  return { found, failure, load }
}
