import { watch } from 'vue'
import { settings } from '@/core/settings'
import { useAuthStore } from '@/core/stores/authStore'
import { loadScript } from '@/core/widgets/loadScript'

/** Loads the session replay script, if the deployment has one, and tells it who the customer is. */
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
