import { onErrorCaptured, onScopeDispose } from 'vue'
import { START_LOCATION, useRouter } from 'vue-router'
import { openDialogs } from '@/core/dialogs/dialogs'
import { openAnew } from '@/core/router/openAnew'

/** What the build's loader could not fetch. It also tells of what was only fetched ahead, which no customer misses. */
const missing = new WeakSet<Error>()
const remember = ({ payload }: VitePreloadErrorEvent) => missing.add(payload)

/** Opens a screen anew when a part of it can't be loaded, or says so; for whole screens the router does. */
export function useMissingParts() {
  addEventListener('vite:preloadError', remember)
  onScopeDispose(() => removeEventListener('vite:preloadError', remember))

  const router = useRouter()
  let hasMoved = false
  onScopeDispose(router.afterEach((_, from) => void (hasMoved = from !== START_LOCATION)))

  onErrorCaptured(error => {
    if (!missing.has(error)) return
    // What a dialog is about must not be cut off.
    const mayBeOld = hasMoved && !openDialogs.length
    // A part of the page around the first screen may be missed before its address counts.
    void router.isReady().then(
      () => openAnew(router.currentRoute.value, mayBeOld),
      () => undefined,
    )
    return false
  })
}
