import { nextTick } from 'vue'
import { focusHeading } from './focusHeading'

const isFocusLost = () => !document.activeElement || document.activeElement === document.body

/**
 * Remembers where the keyboard is. Called when it may have been lost, the returned function takes it back there, or to
 * what is left of its row, to the next row, or else to the heading.
 */
export function holdFocus() {
  const holder = document.activeElement
  const row = holder?.closest('tr, li')
  const rows = [row, row?.nextElementSibling, row?.previousElementSibling]
  return () => {
    const heirs = rows.map(place => place?.querySelector('a[href], button'))
    for (const heir of [holder, ...heirs]) {
      // Whoever has scrolled on meanwhile stays there.
      if (isFocusLost() && heir instanceof HTMLElement) heir.focus({ preventScroll: true })
    }
    if (isFocusLost()) focusHeading()
  }
}

/** Gives the focus back to the button that started something and was disabled meanwhile. */
export async function keepFocus<Result>(work: () => Promise<Result>): Promise<Result> {
  const giveBack = holdFocus()
  try {
    return await work()
  } finally {
    await nextTick()
    giveBack()
  }
}
