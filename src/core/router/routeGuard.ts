import type { NavigationGuard } from 'vue-router'
import { useAlertStore } from '@/core/stores/alertStore'
import { useAuthStore } from '@/core/stores/authStore'
import { prefetchRoute } from './prefetch'
import { isPublic } from './publicPaths'
import { loadRouteTexts } from './router'

/** Runs before every navigation: visitors stay on the public screens, and a screen's texts come before it. */
export const routeGuard: NavigationGuard = async to => {
  const { path, query, hash } = to
  // The same page by another name, from where neither the sign-up nor the page for lost passwords would be found.
  if (/.\/$/.test(path)) return { path: path.replace(/\/+$/, '') || '/', query, hash, replace: true }

  useAlertStore().clear()

  const auth = useAuthStore()
  if (!isPublic(to.path) && !auth.loggedIn()) {
    auth.returnUrl = to.fullPath
    return '/login'
  }

  // The screen begins to load beside its texts.
  prefetchRoute(to)
  if (!(await loadRouteTexts(to))) throw new Error(`The texts of ${to.path} are missing`)
  return true
}
