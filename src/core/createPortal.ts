import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { START_LOCATION } from 'vue-router'
import App from './App.vue'
import { connectSession } from './api/apiClient'
import { leaveDialogs } from './dialogs/dialogs'
import { resolveLocale } from './messages/locales'
import { applyLocale, loadCommonNamespace, translator } from './messages/translator'
import { openAnew } from './router/openAnew'
import { routeGuard } from './router/routeGuard'
import { loadRouteTexts, router } from './router/router'
import { documentHead } from './shell/documentHead'
import { useAlertStore } from './stores/alertStore'
import { useAuthStore } from './stores/authStore'
import { browserStorage } from './stores/browserStorage'
import { rememberStores } from './stores/resetStores'
import { dom } from './widgets/dom'

router.beforeEach(routeGuard)
// Load the texts again, since the account may have changed the language during the navigation.
router.afterEach(to => void loadRouteTexts(to))
router.afterEach((to, from, failure) => {
  if (!failure && to.path !== from.path) leaveDialogs()
})
router.afterEach((_, from) => {
  if (from === START_LOCATION) useAlertStore().recall()
})
router.onError((_, to, from) => openAnew(to, from !== START_LOCATION))

/** Creates the portal in the customer's language. Resolves when its first texts have loaded and it can be mounted. */
export async function createPortal() {
  window.dom = dom
  const stores = createPinia().use(rememberStores)
  const portal = createApp(App).use(stores)

  const auth = useAuthStore()
  if (auth.loggedIn()) {
    auth.claimTab()
    // Load the page shell at the same time as the first screen, not after it.
    import('./shell/PageShell.vue').catch(() => undefined)
  }
  connectSession({ credential: () => auth, end: refusal => auth.expire(refusal) })
  const followOtherTab = (event: StorageEvent) => auth.followOtherTab(event)
  addEventListener('storage', followOtherTab)
  portal.onUnmount(() => removeEventListener('storage', followOtherTab))

  // Set the language before installing the router, which immediately loads the first screen's texts.
  applyLocale(resolveLocale(browserStorage.getItem('locale')))
  portal.use(router).use(documentHead).use(translator)
  await loadCommonNamespace()
  return portal
}
