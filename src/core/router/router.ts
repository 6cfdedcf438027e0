import { createRouter, createWebHistory, type RouteLocationNormalizedLoaded } from 'vue-router'
import { loadNamespaces } from '@/core/messages/translator'
import { routes } from './routes'

export const router = createRouter({
  history: createWebHistory(),
  routes,
  scrollBehavior: (_to, _from, saved) => saved ?? { top: 0 },
})

const namespacesOf = ({ matched }: Pick<RouteLocationNormalizedLoaded, 'matched'>) =>
  matched.flatMap(({ meta }) => meta.i18n ?? [])

/** Loads the texts of a screen, in the current language and in English. */
export const loadRouteTexts = (route: Pick<RouteLocationNormalizedLoaded, 'matched'>) =>
  loadNamespaces(namespacesOf(route))

/** Loads all that stands on the page, after the language has changed. */
export const loadScreenTexts = () => loadNamespaces(['common', ...namespacesOf(router.currentRoute.value)])
