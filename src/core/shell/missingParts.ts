import { onErrorCaptured, onScopeDispose } from 'vue'
import { START_LOCATION, useRouter } from 'vue-router'
import { openDialogs } from '@/core/dialogs/dialogs'
import { openAnew } from '@/core/router/openAnew'

/** Vite's errors for files that failed to load. They include failed prefetches, which customers don't notice. */
const missing = new WeakSet<Error>()
const remember = ({ payload }: VitePreloadErrorEvent) => missing.add(payload)

/** In milliseconds. A page that has been open for longer may be outdated, even if the customer has never navigated. */
const newFor = 5 * 60_000

/** Reloads the page or shows an error when a lazy component fails to load. For whole screens, the router does this. */
export function useMissingParts() {
  addEventListener('vite:preloadError', remember)
  onScopeDispose(() => removeEventListener('vite:preloadError', remember))

  const router = useRouter()
  let hasMoved = false
  onScopeDispose(router.afterEach((_, from) => void (hasMoved = from !== START_LOCATION)))

  onErrorCaptured(error => {
    if (!missing.has(error)) return
    // A page that was just loaded can't be outdated, and a reload would interrupt what an open dialog is about.
    const mayBeOld = (hasMoved || performance.now() > newFor) && !openDialogs.length
    // A component of the page shell can fail before the first navigation is complete.
    void router.isReady().then(
      () => openAnew(router.currentRoute.value, mayBeOld),
      () => undefined,
    )
    return false
  })
}
