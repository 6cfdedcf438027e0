import { onScopeDispose } from 'vue'

/** What a key presses, by its name. */
const pressed: Record<string, string | undefined> = { Enter: ':not(textarea)', ' ': 'button' }

/**
 * One press does one thing. Enter that is still held doesn't go on to press what has just appeared, and no key presses
 * what the style sheet still keeps from the pointer, since nobody can have read it yet.
 */
export function useSinglePresses() {
  function holdBack(event: KeyboardEvent) {
    const place = event.target as Element
    const kind = pressed[event.key]
    if (!kind || !place.matches(kind)) return
    const isHeld = event.key === 'Enter' && event.repeat
    if (isHeld || getComputedStyle(place).pointerEvents === 'none') event.preventDefault()
  }
  addEventListener('keydown', holdBack, { capture: true })
  onScopeDispose(() => removeEventListener('keydown', holdBack, { capture: true }))
}
