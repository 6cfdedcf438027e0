import { defineStore } from 'pinia'
import { computed } from 'vue'
import { changing, isUnderWay } from '@/core/api/newestLoad'
import { useAuthStore } from '@/core/stores/authStore'
import { tabStorage } from '@/core/stores/browserStorage'

/** What the forms of the tickets hold, wherever the customer is: he may leave while it is on its way, and come back. */
const useUnsentStore = defineStore('unsent', {
  state: () => ({ texts: {} as Record<string, string | undefined> }),
})

/**
 * A text that stays until it was sent: it outlives its screen, a reload and an ended session. It is the customer's own,
 * and the browser forgets it with the tab, or when he signs out. Nothing secret belongs into it.
 */
export function useUnsentText(name: string) {
  const store = useUnsentStore()
  const key = `unsent:${useAuthStore().user.account_id}:${name}`
  return computed({
    get: () => store.texts[key] ?? tabStorage.getItem(key) ?? '',
    set: text => {
      store.texts[key] = text
      if (text) tabStorage.setItem(key, text)
      else tabStorage.removeItem(key)
    },
  })
}

/** Sends something to a ticket, and tells every screen of that ticket while it is on its way. */
export function useSending(ticket: string) {
  const name = `ticket ${ticket}`
  const send = <Outcome>(work: () => Promise<Outcome>) => changing(work, name)
  return { isSending: computed(() => isUnderWay(name)), send }
}
