import { watch } from 'vue'
import { settings } from '@/core/settings'
import { useAuthStore } from '@/core/stores/authStore'
import { loadScript } from '@/core/widgets/loadScript'

/** Tells the session-replay tag, where the page has one, who the customer is. */
export function useSessionReplay() {
  const auth = useAuthStore()
  const identify = () => {
    if (auth.user.account_lid) window.OpenReplay?.setUserID(auth.user.account_lid)
  }
  watch(() => auth.user.account_lid, identify, { immediate: true })
  if (settings.replayScriptUrl) {
    loadScript(settings.replayScriptUrl).then(identify, (error: unknown) => console.warn(error))
  }
}
