import { createHead } from '@unhead/vue/client'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { connectSession } from './api/apiClient'
import { failureText } from './api/failures'
import { resolveLocale } from './messages/locales'
import { applyLocale, loadCommonNamespace, translator } from './messages/translator'
import { routeGuard } from './router/routeGuard'
import { router } from './router/router'
import { useAlertStore } from './stores/alertStore'
import { useAuthStore } from './stores/authStore'
import { rememberStores } from './stores/resetStores'

router.beforeEach(routeGuard)
router.onError(() =>
  useAlertStore().error('This page could not be loaded. Please check your connection and try again.'),
)

/** Assembles the portal in the customer's language; it is ready to be mounted when its first texts are there. */
export async function createPortal() {
  const stores = createPinia().use(rememberStores)
  const portal = createApp(App).use(stores)

  connectSession({
    credential: () => useAuthStore(),
    async end(refusal) {
      const auth = useAuthStore()
      const wasSignedIn = auth.loggedIn()
      await auth.logout()
      if (wasSignedIn) useAlertStore().error(failureText(refusal))
    },
  })

  // First the language: the router asks at once for the texts of the first screen.
  applyLocale(resolveLocale())
  portal.use(router).use(createHead()).use(translator)
  await loadCommonNamespace()
  return portal
}
