import { watchEffect, type App } from 'vue'
import { directionOf } from '@/core/messages/locales'
import { currentLocale } from '@/core/messages/translator'
import { useSiteStore } from '@/core/stores/siteStore'

/** Keeps the document's title, language and text direction up to date. */
export function documentHead(portal: App) {
  const stop = watchEffect(() => {
    document.title = [useSiteStore().title, 'My Halvex'].filter(Boolean).join(' | ')
    document.documentElement.lang = currentLocale()
    document.documentElement.dir = directionOf(currentLocale())
  })
  portal.onUnmount(stop)
}
