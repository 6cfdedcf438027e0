import { getCurrentScope } from 'vue'
import { isLeaving } from './openAnew'

/** Whether the customer is still on the screen that called this, and not on his way to another page. */
export function useIsHere() {
  const screen = getCurrentScope()
  return () => screen?.active === true && !isLeaving()
}
