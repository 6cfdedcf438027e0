import { nextTick } from 'vue'

/** Gives the focus back to the button that started something and was disabled meanwhile. */
export async function keepFocus<Result>(work: () => Promise<Result>): Promise<Result> {
  const button = document.activeElement
  try {
    return await work()
  } finally {
    await nextTick()
    const isLost = !document.activeElement || document.activeElement === document.body
    if (isLost && button instanceof HTMLElement) button.focus()
  }
}
