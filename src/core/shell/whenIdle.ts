/** Runs what nobody waits for once the browser has nothing better to do. */
export function whenIdle(work: () => void) {
  if ('requestIdleCallback' in window) requestIdleCallback(work, { timeout: 1200 })
  else setTimeout(work, 400)
}
