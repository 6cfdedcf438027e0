import { onScopeDispose } from 'vue'
import { dom } from '@/core/widgets/dom'

const hasTip = '[data-toggle="tooltip"], [data-toggle="popover"]'

let open: { element: Element; popup: { dispose: () => void } } | undefined
/** Counts closed tips, so that a tip isn't shown if it was closed while its code was loading. */
let closings = 0

function closeTip() {
  closings++
  open?.popup.dispose()
  open = undefined
}

/**
 * Whether the pointer is on the open tip, or in the gap between the tip and its element. The tip must stay open then:
 * customers who zoom in move the pointer onto a tip to read it. The tip gets no pointer events, so this compares
 * positions. If the element below the tip has a tip, too, that one opens instead.
 */
function isOnTip(event: Event) {
  const tip = document.querySelector('.tooltip, .popover')
  if (!tip || !(event instanceof PointerEvent)) return false
  const { left, right, top, bottom } = tip.getBoundingClientRect()
  const { clientX: x, clientY: y } = event
  return x > left && x < right && y > top - 10 && y < bottom + 10
}

/** Shows the tip of the element that has the pointer or the focus. Only one tip is open at a time. */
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
    // Clicks pass through the tip to the element below it.
    customClass: 'pe-none',
    fallbackPlacements: ['bottom', 'top', 'right', 'left'],
  }
  const popup = isPopover
    ? new Popover(element, { ...options, content: element.dataset.content ?? '' })
    : new Tooltip(element, options)
  open = { element, popup }
  popup.show()
}

/** A click closes the tooltip of a link or button. It opens any other tip, since touch screens can't hover. */
function pressTip(event: Event) {
  const element = (event.target as Element).closest(hasTip)
  if (element?.matches('[data-toggle="popover"], :not(a, button)')) void followTip(event)
  else closeTip()
}

/** Adds the checklist of requirements to a new-password input when it gets the focus. */
function attachChecklist({ target }: Event) {
  if ((target as Element).matches('input.pr-password'))
    dom.select(target as HTMLInputElement).passwordRequirements()
}

/** Safari doesn't focus a link or button on click unless it has a `tabindex`. */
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

/** Installs the page-wide widgets. They listen on the document, so they also work for elements that are added later. */
export function usePageWidgets() {
  for (const [event, listener] of listeners) document.addEventListener(event, listener)
  onScopeDispose(() => {
    closeTip()
    for (const [event, listener] of listeners) document.removeEventListener(event, listener)
  })
}
