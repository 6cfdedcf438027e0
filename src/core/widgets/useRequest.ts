import { ref } from 'vue'
import { logFailure, saveFailureText } from '@/core/api/failures'
import { keepFocus } from './keepFocus'

/**
 * Runs a request that a button starts, once at a time, and keeps its failure in words beside that button. What changes
 * nothing, such as a search, gives `failureText` for them.
 */
export function useRequest<Given extends unknown[]>(
  label: string,
  save: (...given: Given) => Promise<unknown>,
  inWords: (reason: unknown) => string = saveFailureText,
) {
  const isBusy = ref(false)
  const failure = ref('')

  /** Yields whether the provider accepted it. */
  async function run(...given: Given) {
    if (isBusy.value) return false
    isBusy.value = true
    failure.value = ''
    try {
      await save(...given)
      console.info(`${label} success`)
      return true
    } catch (reason) {
      logFailure(`${label} failed`, reason)
      failure.value = inWords(reason)
      return false
    } finally {
      isBusy.value = false
    }
  }

  return { isBusy, failure, run: (...given: Given) => keepFocus(() => run(...given)) }
}
