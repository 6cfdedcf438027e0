import type { NavigationGuard } from 'vue-router'
import { useAlertStore } from '@/core/stores/alertStore'
import { useAuthStore } from '@/core/stores/authStore'
import { prefetchRoute } from './prefetch'
import { isPublic } from './publicPaths'
import { loadRouteTexts } from './router'

/** Runs before every navigation. Only public pages open without a session. Loads the texts of the next screen. */
export const routeGuard: NavigationGuard = async to => {
  const { path, query, hash } = to
  // Remove a trailing slash. With it, `/signup/` would show the sign-in form, and the address of the provider's page
  // for lost passwords, which is relative to the current one, would be wrong.
  if (/.\/$/.test(path)) return { path: path.replace(/\/+$/, '') || '/', query, hash, replace: true }

  useAlertStore().clear()

  const auth = useAuthStore()
  if (!isPublic(to.path) && !auth.loggedIn()) {
    auth.returnUrl = to.fullPath
    return '/login'
  }

  // Load the screen at the same time as its texts.
  prefetchRoute(to)
  if (!(await loadRouteTexts(to))) throw new Error(`The texts of ${to.path} are missing`)
  return true
}
