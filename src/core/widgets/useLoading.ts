import { onScopeDispose, ref, shallowRef, type Ref } from 'vue'
import { failureText, logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { whileWaiting } from '@/core/dialogs/dialogs'

export interface LoadingRules {
  /** What the console calls a failure. */
  label?: string
  inWords?: (reason: unknown) => string
  /** The text of a wait dialog; without one none opens. */
  wait?: () => string
}

/** Loads what a screen needs once, at once, and can try again; a failure is kept in words. */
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
   * Looks once more when a change has ended. What is still the same stays, with all that is typed there, and no dialog opens
   * over it.
   */
  async function look() {
    if (!isOpen) return
    const seen = await ask().catch(() => answer.value)
    if (JSON.stringify(seen) !== JSON.stringify(answer.value)) answer.value = seen
  }

  /** After leaving the page nobody waits for it, nor may its session still be there. */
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
