import { createRouter, createWebHistory, type RouteLocationNormalizedLoaded } from 'vue-router'
import { resolveLocale } from '@/core/messages/locales'
import { applyLocale, commonNamespaces, loadNamespaces } from '@/core/messages/translator'
import { browserStorage } from '@/core/stores/browserStorage'
import { routes } from './routes'

export const router = createRouter({
  history: createWebHistory(),
  routes,
  scrollBehavior: (_to, _from, saved) => saved ?? { top: 0 },
})

/** Loads a screen's texts and the common ones, in the current language and in English. */
export const loadRouteTexts = ({ matched }: Pick<RouteLocationNormalizedLoaded, 'matched'>) =>
  loadNamespaces([...commonNamespaces, ...matched.flatMap(({ meta }) => meta.i18n ?? [])])

/**
 * Switches to the language of an account's setting, and loads its texts. The setting is stored until the customer signs
 * out, so that the portal starts in this language next time.
 */
export function speak(setting?: string | null) {
  browserStorage.setItem('locale', setting ?? '')
  applyLocale(resolveLocale(setting))
  return loadRouteTexts(router.currentRoute.value)
}
