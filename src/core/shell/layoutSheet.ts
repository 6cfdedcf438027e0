import { watch } from 'vue'
import { directionOf } from '@/core/messages/locales'
import { currentLocale } from '@/core/messages/translator'
import leftToRight from '@/core/styles/layout.css?url'
import rightToLeft from '@/core/styles/layout.rtl.css?url'

const sheetOf = () => document.querySelector<HTMLLinkElement>('#layout-sheet')

let coming: HTMLLinkElement | undefined

function showSheet(address: string) {
  coming?.remove()
  coming = undefined
  const old = sheetOf()
  if (!old || old.getAttribute('href') === address) return

  const sheet = old.cloneNode() as HTMLLinkElement
  sheet.href = address
  // The old one stays until the new one is there, or the page would stand bare for a moment.
  sheet.addEventListener('load', () => {
    if (sheet !== coming) return
    coming = undefined
    old.remove()
  })
  sheet.addEventListener('error', () => sheet.remove())
  old.after(sheet)
  coming = sheet
}

/**
 * Gives the page the layout kit's sheet for the direction of its language. The page begins with what the portal's own
 * screens use of it. The provider's answers may name anything, so the whole kit with all its icons takes over.
 */
export function useLayoutSheet(wantsWholeKit: () => boolean) {
  const first = sheetOf()?.getAttribute('href') ?? leftToRight

  watch(
    () => {
      if (directionOf(currentLocale()) === 'rtl') return rightToLeft
      return wantsWholeKit() ? leftToRight : first
    },
    showSheet,
    { immediate: true },
  )
}
