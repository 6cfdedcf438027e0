import { ref } from 'vue'
import { failureText, isOutcomeUnknown, logFailure, saveFailureText } from '@/core/api/failures'
import { showError, showWarning } from '@/core/dialogs/dialogs'
import { holdPage } from '@/core/router/openAnew'
import { useIsHere } from '@/core/router/useIsHere'
import { useSiteStore } from '@/core/stores/siteStore'
import { keepFocus } from './keepFocus'

/**
 * Runs a button's request, one at a time. `failure` holds the error message to show beside the button. If the
 * customer has left the page, a dialog shows the message under that page's heading.
 *
 * For requests that change nothing, such as a search, pass `failureText` as `inWords`. Their errors aren't reported
 * after the customer has left the page.
 */
export function useRequest<Given extends unknown[]>(
  label: string,
  save: (...given: Given) => Promise<unknown>,
  inWords: (reason: unknown) => string = saveFailureText,
) {
  const isBusy = ref(false)
  const failure = ref('')
  const isChange = inWords !== failureText

  const isHere = useIsHere()

  /** Returns whether the provider accepted the request. */
  async function run(...given: Given) {
    if (isBusy.value) return false
    isBusy.value = true
    failure.value = ''
    const title = useSiteStore().page_heading
    try {
      await (isChange ? holdPage(() => save(...given)) : save(...given))
      console.info(`${label} success`)
      return true
    } catch (reason) {
      logFailure(`${label} failed`, reason)
      const text = (failure.value = inWords(reason))
      if (isChange && text && !isHere())
        void (isOutcomeUnknown(reason) ? showWarning : showError)({ title, text })
      return false
    } finally {
      isBusy.value = false
    }
  }

  return { isBusy, failure, run: (...given: Given) => keepFocus(() => run(...given)) }
}
