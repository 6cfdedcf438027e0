import { computed, watch, type Ref } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiAddress } from '@/core/api/addresses'
import { refuseAnswer } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText } from '@/core/api/failures'
import { showError } from '@/core/dialogs/dialogs'
import { useLoading } from '@/core/widgets/useLoading'
import { domainSearchAnswer } from './domainOffer'

/** Asks the provider about the name of the address, once for each name. */
export function useDomainSearch(hostname: Readonly<Ref<string>>) {
  const { t } = useI18n()

  async function search(name: string) {
    const answer = await apiClient.search(apiAddress('domains', 'search', name), domainSearchAnswer)
    if (!answer.domain_result && answer.continue !== false) refuseAnswer(answer)
    return { ...answer, name, domain: answer.domain || name }
  }

  const { answer, failure, isLoading, load } = useLoading(
    // Without a name there is nothing to ask.
    () => (hostname.value ? search(hostname.value) : Promise.resolve(undefined)),
    { label: 'domain search failed', wait: () => (hostname.value ? t('domains.order.searchingDomain') : '') },
  )
  /** It is about the name that was searched, and about the one that the provider has made of it. */
  const found = computed(() =>
    [answer.value?.name, answer.value?.domain].includes(hostname.value) ? answer.value : undefined,
  )

  // After going back to the empty search it is no news.
  watch(failure, reasons => {
    if (reasons && hostname.value) void showError(`${t('domains.order.gotError')} \n${reasons}`)
  })
  watch(answer, () => {
    if (found.value?.continue === false) void showError(failureText(found.value))
  })
  watch(hostname, name => {
    // Another name may have been asked about since; neither its answer nor its failure is told of this one.
    if (name && (!found.value || isLoading.value || failure.value)) void load()
  })

  return { found, failure, load }
}
