import { ref } from 'vue'
import { failureText, isOutcomeUnknown, logFailure, saveFailureText } from '@/core/api/failures'
import { showError, showWarning } from '@/core/dialogs/dialogs'
import { holdPage } from '@/core/router/openAnew'
import { useSiteStore } from '@/core/stores/siteStore'
import { useIsHere } from '@/core/router/useIsHere'
import { keepFocus } from './keepFocus'

/**
 * Runs a request that a button starts, once at a time, and keeps its failure in words beside that button. After leaving the
 * page a dialog tells them, under that page's heading. What changes nothing, such as a search, gives `failureText` for them,
 * and is no news then.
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

  /** Yields whether the provider accepted it. */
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
