import { onScopeDispose } from 'vue'
import { dom } from '@/core/widgets/dom'

const hasTip = '[data-toggle="tooltip"], [data-toggle="popover"]'

let open: { element: Element; popup: { dispose: () => void } } | undefined
/** Counts the tips that were called off, so that one whose code comes later isn't shown any more. */
let closings = 0

function closeTip() {
  closings++
  open?.popup.dispose()
  open = undefined
}

/**
 * Whoever enlarges the page moves the pointer onto a tip to read it. The tip lets the pointer through, so its place tells,
 * with what lies between it and its element. What has a tip of its own there shows that.
 */
function isOnTip(event: Event) {
  const tip = document.querySelector('.tooltip, .popover')
  if (!tip || !(event instanceof PointerEvent)) return false
  const { left, right, top, bottom } = tip.getBoundingClientRect()
  const { clientX: x, clientY: y } = event
  return x > left && x < right && y > top - 10 && y < bottom + 10
}

/** Shows the tip of the element under the pointer or the focus; there is one at a time. */
async function followTip(event: Event) {
  const element = (event.target as Element).closest<HTMLElement>(hasTip)
  if (element === open?.element || (!element && isOnTip(event))) return
  closeTip()
  if (!element) return

  const wanted = closings
  const { Popover, Tooltip } = await import('./bootstrapTips')
  if (closings !== wanted || !element.matches(':hover, :focus-within')) return
  const isPopover = element.dataset.toggle === 'popover'
  const options = {
    title: element.title,
    trigger: 'manual' as const,
    // A tip under the pointer must not catch its clicks.
    customClass: 'pe-none',
    fallbackPlacements: ['bottom', 'top', 'right', 'left'],
  }
  const popup = isPopover
    ? new Popover(element, { ...options, content: element.dataset.content ?? '' })
    : new Tooltip(element, options)
  open = { element, popup }
  popup.show()
}

/** A press calls a tip off, but where it does nothing else: a finger has no other way to a heading's tip. */
function pressTip(event: Event) {
  const element = (event.target as Element).closest(hasTip)
  if (element?.matches('[data-toggle="popover"], :not(a, button)')) void followTip(event)
  else closeTip()
}

/** A new password gets its checklist when it is first typed into. */
function attachChecklist({ target }: Event) {
  if ((target as Element).matches('input.pr-password'))
    dom.select(target as HTMLInputElement).passwordRequirements()
}

/** Safari gives the focus to a link or a button that is pressed only where that has a `tabindex`; others always do. */
function letTakeFocus({ target }: Event) {
  const pressed = (target as Element).closest<HTMLElement>('a[href], button')
  pressed?.setAttribute('tabindex', String(pressed.tabIndex))
}

const listeners: [string, (event: Event) => unknown][] = [
  ['pointerdown', letTakeFocus],
  ['pointerover', followTip],
  ['pointermove', event => open && followTip(event)],
  ['keydown', event => (event as KeyboardEvent).key === 'Escape' && closeTip()],
  ['focusin', followTip],
  ['click', pressTip],
  ['focusin', attachChecklist],
]

/** The page-wide widgets. They listen on the document, so that elements that appear later have them too. */
export function usePageWidgets() {
  for (const [event, listener] of listeners) document.addEventListener(event, listener)
  onScopeDispose(() => {
    closeTip()
    for (const [event, listener] of listeners) document.removeEventListener(event, listener)
  })
}
