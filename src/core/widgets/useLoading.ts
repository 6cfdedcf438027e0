import { onScopeDispose, ref, shallowRef, type Ref } from 'vue'
import { failureText, logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { whileWaiting } from '@/core/dialogs/dialogs'

export interface LoadingRules {
  /** The label of a failure in the console. */
  label?: string
  inWords?: (reason: unknown) => string
  /** The text of a wait dialog. Without it, no dialog opens. */
  wait?: () => string
}

/** Loads a screen's data immediately. `failure` holds the error message, and `load` retries. */
export function useLoading<Answer>(
  request: () => Promise<Answer>,
  { label = 'api failed', inWords = failureText, wait }: LoadingRules = {},
) {
  const answer: Ref<Answer | undefined> = shallowRef()
  const isLoading = ref(false)
  const failure = ref('')
  const newest = newestLoad()

  let isOpen = true
  onScopeDispose(() => {
    isOpen = false
  })
  const ask = () => newest(request, look)
  /**
   * Loads the data again after a change that was still running during the last load. Opens no wait dialog, and
   * keeps the old answer if nothing differs, since a new one could reset what the customer has typed.
   */
  async function look() {
    if (!isOpen) return
    const seen = await ask().catch(() => answer.value)
    if (JSON.stringify(seen) !== JSON.stringify(answer.value)) answer.value = seen
  }

  /** Does nothing once the customer has left the page: the session may have ended, too. */
  async function load() {
    if (!isOpen) return
    isLoading.value = true
    failure.value = ''
    try {
      const text = wait?.()
      answer.value = await (text ? whileWaiting(ask, text) : ask())
    } catch (reason) {
      if (reason instanceof OutdatedAnswer) return
      logFailure(label, reason)
      failure.value = inWords(reason)
    }
    isLoading.value = false
  }
  void load()

  return { answer, isLoading, failure, load }
}
