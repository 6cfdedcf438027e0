import { onScopeDispose } from 'vue'

/** What a key presses, by its name. */
const pressed: Record<string, string | undefined> = { Enter: ':not(textarea)', ' ': 'button' }

/** Presses that follow each other within so many milliseconds are one impatient one. */
const impatience = 500

/**
 * One press does one thing. Enter that is still held doesn't go on to press what has just appeared, and no key presses
 * what the style sheet still keeps from the pointer, since nobody can have read it yet. Whoever presses again and again
 * to close a message doesn't press what lies below it: that could be the order that may have been placed already.
 */
export function useSinglePresses() {
  let lastInDialog = -impatience

  function holdBack(event: KeyboardEvent) {
    const place = event.target as Element
    const kind = pressed[event.key]
    // Any other key shows that he means what he presses next.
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
