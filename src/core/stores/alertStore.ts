import { defineStore } from 'pinia'
import { fromJson, oneOf, readAs } from '@/core/api/readAs'
import { isPublic } from '@/core/router/publicPaths'
import { tabStorage } from './browserStorage'

export interface AlertMessage {
  message: string
  type: 'alert-success' | 'alert-danger'
}

/** The key in `tabStorage` that keeps the alert during a full page load. */
const key = 'alert'

const kept = fromJson({ message: '', type: oneOf('alert-success', 'alert-danger') })

/** Opens an address with a full page load. The new page shows the alert that was visible when this page unloaded. */
export function loadWithAlert(address: string) {
  const keep = () => {
    const { alert } = useAlertStore()
    if (alert) tabStorage.setItem(key, JSON.stringify(alert))
  }
  addEventListener('pagehide', keep, { once: true })
  // Don't let the back button lead to the sign-in form of a customer who has just signed in.
  location[isPublic(location.pathname) ? 'replace' : 'assign'](location.origin + address)
}

/** The message above the page. The next navigation clears it. */
export const useAlertStore = defineStore('alert', {
  state: () => ({ alert: null as AlertMessage | null }),
  actions: {
    /** Shows the alert that the previous page has kept for this one (see `loadWithAlert`). */
    recall() {
      const { message, type } = readAs(kept, tabStorage.getItem(key))
      tabStorage.removeItem(key)
      if (message && type) this.alert = { message, type }
    },
    success(message: string) {
      this.alert = { message, type: 'alert-success' }
    },
    /** Ignores the empty text that `failureText` returns once the session has ended: the alert about that must stay. */
    error(message: string) {
      if (message) this.alert = { message, type: 'alert-danger' }
    },
    clear() {
      this.alert = null
    },
  },
})
