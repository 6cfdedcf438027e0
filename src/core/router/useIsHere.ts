import { getCurrentScope } from 'vue'
import { isLeaving } from './openAnew'

/** Returns a function that tells whether the customer is still on the calling screen, and not about to leave it. */
export function useIsHere() {
  const screen = getCurrentScope()
  return () => screen?.active === true && !isLeaving()
}
