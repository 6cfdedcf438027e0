import { onErrorCaptured, onScopeDispose } from 'vue'
import { tellLoadFailure } from '@/core/messages/translator'

/** What the build's loader could not fetch. It also tells of what was only fetched ahead, which no customer misses. */
const missing = new WeakSet<Error>()
const remember = ({ payload }: VitePreloadErrorEvent) => missing.add(payload)

/** Says so when a part of the screen can't be loaded; of whole screens the router tells. */
export function useMissingParts() {
  addEventListener('vite:preloadError', remember)
  onScopeDispose(() => removeEventListener('vite:preloadError', remember))

  onErrorCaptured(error => {
    if (!missing.has(error)) return
    tellLoadFailure()
    return false
  })
}
