import { createHead } from '@unhead/vue/client'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { connectSession } from './api/apiClient'
import { failureText } from './api/failures'
import { withdrawQuestions } from './dialogs/dialogs'
import { resolveLocale } from './messages/locales'
import { applyLocale, loadCommonNamespace, translator } from './messages/translator'
import { routeGuard } from './router/routeGuard'
import { loadRouteTexts, router } from './router/router'
import { tellLoadFailure } from './shell/tellLoadFailure'
import { useAlertStore } from './stores/alertStore'
import { useAuthStore } from './stores/authStore'
import { rememberStores } from './stores/resetStores'
import { dom } from './widgets/dom'

router.beforeEach(routeGuard)
// The account may have changed the language while the screen was on its way.
router.afterEach(to => void loadRouteTexts(to))
router.afterEach((to, from, failure) => {
  if (!failure && to.path !== from.path) withdrawQuestions()
})
router.onError(tellLoadFailure)

/** Assembles the portal in the customer's language; it is ready to be mounted when its first texts are there. */
export async function createPortal() {
  window.dom = dom
  const stores = createPinia().use(rememberStores)
  const portal = createApp(App).use(stores)

  connectSession({
    credential: () => useAuthStore(),
    async end(refusal) {
      const auth = useAuthStore()
      const wasSignedIn = auth.loggedIn()
      await auth.logout()
      // A refused sign-in tells its own failure, and a new session has none.
      if (!wasSignedIn || auth.loggedIn()) return
      useAlertStore().error(failureText(refusal, 'Your session has ended. Please sign in again.'))
    },
  })

  // First the language: the router asks at once for the texts of the first screen.
  applyLocale(resolveLocale())
  portal.use(router).use(createHead()).use(translator)
  await loadCommonNamespace()
  return portal
}
