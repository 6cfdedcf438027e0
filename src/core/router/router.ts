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

/** Loads a screen's texts and those of every screen, in the current language and in English. */
export const loadRouteTexts = ({ matched }: Pick<RouteLocationNormalizedLoaded, 'matched'>) =>
  loadNamespaces([...commonNamespaces, ...matched.flatMap(({ meta }) => meta.i18n ?? [])])

/**
 * Shows the page in the language of an account's setting, as soon as its texts are there. The browser remembers it until
 * the customer signs out, so that the next start begins in it.
 */
export function speak(setting?: string | null) {
  browserStorage.setItem('locale', setting ?? '')
  applyLocale(resolveLocale(setting))
  return loadRouteTexts(router.currentRoute.value)
}
