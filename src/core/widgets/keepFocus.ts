import { nextTick } from 'vue'
import { focusHeading } from './focusHeading'

const isFocusLost = () => !document.activeElement || document.activeElement === document.body

/** Where the keyboard was on the page. */
interface Place {
  holder: Element | null
  /** Its row, the next one and the one before. */
  rows: (Element | null | undefined)[]
  /** What it lay in, the innermost first. */
  areas: Element[]
  bounds?: DOMRect
  page: string
  /** How many requests give the focus back themselves when they are done. */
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

/** A button that was disabled has lost the focus, but is still where the customer was. */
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

/** Focuses what is nearest to a place on the screen, among what can be. */
function focusNearest(area: Element, bounds: DOMRect) {
  const near = [...area.querySelectorAll<HTMLElement>('a[href], button, input, select, textarea')]
    .map(element => ({ element, away: distance(element.getBoundingClientRect(), bounds) }))
    .sort((one, other) => one.away - other.away)
  for (const { element } of near) if (isFocusLost()) element.focus({ preventScroll: true })
}

function giveBack(place: Place) {
  const { holder, rows, areas, page, running } = place
  // Whoever has scrolled on meanwhile stays there.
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
 * Remembers where the keyboard is. Called when it may have been lost, the returned function takes it back there, or to
 * what is left of its row, to the next row, or else to what is nearest in the same form or card.
 */
export function holdFocus() {
  const place = placeOfFocus()
  return () => giveBack(place)
}

/** Gives the focus back to the button that started something and was disabled meanwhile. */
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
