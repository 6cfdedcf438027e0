import { watch } from 'vue'
import { directionOf } from '@/core/messages/locales'
import { currentLocale } from '@/core/messages/translator'
import rightToLeftSheet from 'admin-lte/dist/css/adminlte.rtl.min.css?url'

const sheetOf = () => document.querySelector<HTMLLinkElement>('#layout-sheet')

/** Gives the page the layout kit's sheet for the direction of its language. */
export function useLayoutDirection() {
  const leftToRightSheet = sheetOf()?.getAttribute('href') ?? ''

  watch(
    () => directionOf(currentLocale()),
    direction => {
      const address = direction === 'rtl' ? rightToLeftSheet : leftToRightSheet
      const old = sheetOf()
      if (!old || old.getAttribute('href') === address) return

      const sheet = old.cloneNode() as HTMLLinkElement
      sheet.href = address
      // The old one stays until the new one is there, or the page would stand bare for a moment.
      sheet.addEventListener('load', () => old.remove())
      sheet.addEventListener('error', () => sheet.remove())
      old.after(sheet)
    },
    { immediate: true },
  )
}
