import { defineStore } from 'pinia'
import { computed } from 'vue'
import { changing, isUnderWay } from '@/core/api/newestLoad'
import { useAuthStore } from '@/core/stores/authStore'
import { tabStorage } from '@/core/stores/browserStorage'

/**
 * Unsent texts of the ticket forms. They are in a store, so that a successful request also clears a form that the
 * customer has left and reopened in the meantime.
 */
const useUnsentStore = defineStore('unsent', {
  state: () => ({ texts: {} as Record<string, string | undefined> }),
})

/**
 * Returns a text that is kept until it has been sent: it survives navigation, a reload and an expired session. It is
 * stored per customer, and deleted when they close the tab or sign out. Don't use it for secrets.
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

/** Sends requests to a ticket, one at a time. All forms of that ticket share `isSending`. */
export function useSending(ticket: string) {
  const name = `ticket ${ticket}`
  const send = <Outcome>(work: () => Promise<Outcome>) => changing(work, name)
  return { isSending: computed(() => isUnderWay(name)), send }
}
