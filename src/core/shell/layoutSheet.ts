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
  // Keep the old style sheet until the new one has loaded, to avoid a flash of unstyled content.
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
 * Loads the layout kit's style sheet for the text direction of the current language. The built page starts with a
 * subset: the classes that the portal's own code uses. The whole kit follows once `wantsWholeKit` returns true, or at
 * once for right-to-left languages. Markup from the provider may use any of its classes and icons.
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
