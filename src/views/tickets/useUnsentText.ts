import { ref, watch, type Ref } from 'vue'
import { useAuthStore } from '@/core/stores/authStore'
import { tabStorage } from '@/core/stores/browserStorage'

/**
 * A text that stays until it was sent: it outlives its screen, a reload and an ended session. It is the customer's own,
 * and the browser forgets it with the tab, or when he signs out. Nothing secret belongs into it.
 */
export function useUnsentText(name: string): Ref<string> {
  const key = `unsent:${useAuthStore().user.account_id}:${name}`
  const text = ref(tabStorage.getItem(key) ?? '')
  const keep = (typed: string) => (typed ? tabStorage.setItem(key, typed) : tabStorage.removeItem(key))
  // At once: what was sent must be gone before the screen is.
  watch(text, keep, { flush: 'sync' })
  return text
}
