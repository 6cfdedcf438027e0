import { nextTick } from 'vue'
import { focusHeading } from './focusHeading'

const isFocusLost = () => !document.activeElement || document.activeElement === document.body

/** Where the focus was on the page. */
interface Place {
  holder: Element | null
  /** The row of the focused element, the next row and the previous one. */
  rows: (Element | null | undefined)[]
  /** The ancestors of the focused element, innermost first. */
  areas: Element[]
  bounds?: DOMRect
  page: string
  /** How many running requests will restore the focus when they end. */
  running: number
}

let latest: Place | undefined

function areasAround(element: Element | null) {
  const areas: Element[] = []
  for (let area = element?.parentElement; area && area !== document.body; area = area.parentElement)
    areas.push(area)
  return areas
}

const boundsOf = ({ holder, bounds }: Place) =>
  holder?.isConnected ? holder.getBoundingClientRect() : bounds

function isInView(place: Place) {
  const bounds = boundsOf(place)
  return bounds && bounds.bottom >= 0 && bounds.top < innerHeight
}

/**
 * Returns where the focus is. If no element has it, returns the previous place as long as that is in view: a button
 * loses the focus when it is disabled, but the customer is still there.
 */
function placeOfFocus(): Place {
  const page = location.pathname
  const holder = isFocusLost() ? null : document.activeElement
  if (latest?.page === page && (holder ? holder === latest.holder : isInView(latest))) return latest
  const row = holder?.closest('tr, li')
  latest = {
    holder,
    rows: [row, row?.nextElementSibling, row?.previousElementSibling],
    areas: areasAround(holder),
    bounds: holder?.getBoundingClientRect(),
    page,
    running: 0,
  }
  return latest
}

const distance = (one: DOMRect, other: DOMRect) =>
  Math.abs(one.top - other.top) + Math.abs(one.left - other.left)

/** Focuses the focusable element in `area` that is nearest to `bounds`. */
function focusNearest(area: Element, bounds: DOMRect) {
  const near = [...area.querySelectorAll<HTMLElement>('a[href], button, input, select, textarea')]
    .map(element => ({ element, away: distance(element.getBoundingClientRect(), bounds) }))
    .sort((one, other) => one.away - other.away)
  for (const { element } of near) if (isFocusLost()) element.focus({ preventScroll: true })
}

function giveBack(place: Place) {
  const { holder, rows, areas, page, running } = place
  // Don't scroll back: the customer may have scrolled on in the meantime.
  if (isFocusLost() && holder instanceof HTMLElement) holder.focus({ preventScroll: true })
  if (running && holder?.isConnected) return
  for (const row of rows)
    if (isFocusLost()) row?.querySelector<HTMLElement>('a[href], button')?.focus({ preventScroll: true })
  const bounds = boundsOf(place)
  if (bounds && page === location.pathname)
    for (const area of areas) if (isFocusLost() && area.isConnected) focusNearest(area, bounds)
  if (isFocusLost()) focusHeading()
}

/**
 * Remembers which element has the focus. The returned function restores the focus if it was lost. If the element is
 * gone, it focuses a link or button in the same row or a neighbouring row, or else the nearest control around it.
 */
export function holdFocus() {
  const place = placeOfFocus()
  return () => giveBack(place)
}

/** Runs `work`, then returns the focus to the button that started it. A button loses the focus when it is disabled. */
export async function keepFocus<Result>(work: () => Promise<Result>): Promise<Result> {
  const place = placeOfFocus()
  place.running++
  try {
    return await work()
  } finally {
    await nextTick()
    place.running--
    giveBack(place)
  }
}
