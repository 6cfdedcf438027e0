import { onScopeDispose } from 'vue'

/** The elements that each key activates. */
const pressed: Record<string, string | undefined> = { Enter: ':not(textarea)', ' ': 'button' }

/** Repeated presses within this many milliseconds count as one. */
const impatience = 500

/**
 * Ignores key presses that the customer can't have intended:
 * - Enter that is still held down. It would activate whatever has just appeared.
 * - Presses on a dialog, form or warning that has just appeared. The customer can't have read it yet, so `widgets.css`
 *   disables its pointer events for half a second, too.
 * - Repeated presses after one that closed a dialog. They would activate the button below the dialog, and could
 *   place an order twice.
 */
export function useSinglePresses() {
  let lastInDialog = -impatience

  function holdBack(event: KeyboardEvent) {
    const place = event.target as Element
    const kind = pressed[event.key]
    // After any other key, the next press is intended.
    if (!kind) lastInDialog = -impatience
    if (!kind || !place.matches(kind)) return
    const dialog = place.closest('dialog')
    const goesOn = !dialog && event.timeStamp - lastInDialog < impatience
    if (dialog || goesOn) lastInDialog = event.timeStamp
    const isHeld = event.key === 'Enter' && event.repeat
    const isNew = getComputedStyle(dialog ?? place).pointerEvents === 'none'
    if (isHeld || goesOn || isNew) event.preventDefault()
  }
  addEventListener('keydown', holdBack, { capture: true })
  onScopeDispose(() => removeEventListener('keydown', holdBack, { capture: true }))
}
