import { onScopeDispose, ref, shallowRef, type Ref } from 'vue'
import { failureText, logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { quietly } from '@/core/dialogs/dialogs'

/** Loads what a screen needs once, at once, and can try again; a failure is kept in words. */
export function useLoading<Answer>(
  request: () => Promise<Answer>,
  label = 'api failed',
  inWords: (reason: unknown) => string = failureText,
) {
  const answer: Ref<Answer | undefined> = shallowRef()
  const isLoading = ref(false)
  const failure = ref('')
  const newest = newestLoad()

  let isOpen = true
  onScopeDispose(() => {
    isOpen = false
  })
  /** Looks once more when a change has ended. What is still the same stays, with all that is typed there. */
  async function look() {
    if (!isOpen) return
    const seen = await newest(() => quietly(request), look).catch(() => answer.value)
    if (JSON.stringify(seen) !== JSON.stringify(answer.value)) answer.value = seen
  }

  async function load() {
    isLoading.value = true
    failure.value = ''
    try {
      answer.value = await newest(request, look)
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
