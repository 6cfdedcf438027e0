import { defineStore } from 'pinia'
import { fromJson, oneOf, readAs } from '@/core/api/readAs'
import { tabStorage } from './browserStorage'

export interface AlertMessage {
  message: string
  type: 'alert-success' | 'alert-danger'
}

/** Where a tab keeps what is told while a full load takes the page away. */
const key = 'alert'

const kept = fromJson({ message: '', type: oneOf('alert-success', 'alert-danger') })

/** Opens an address of the portal by a full load. What the alert tells, also until the page is gone, is read there. */
export function loadWithAlert(address: string) {
  const keep = () => {
    const { alert } = useAlertStore()
    if (alert) tabStorage.setItem(key, JSON.stringify(alert))
  }
  addEventListener('pagehide', keep, { once: true })
  location.assign(location.origin + address)
}

/** The one message above the page; the next navigation clears it. */
export const useAlertStore = defineStore('alert', {
  state: () => ({ alert: null as AlertMessage | null }),
  actions: {
    /** Tells what the page before a full load has left to tell. */
    recall() {
      const { message, type } = readAs(kept, tabStorage.getItem(key))
      tabStorage.removeItem(key)
      if (message && type) this.alert = { message, type }
    },
    success(message: string) {
      this.alert = { message, type: 'alert-success' }
    },
    /** The failure of an ended session has no words, and must not cover why it ended. */
    error(message: string) {
      if (message) this.alert = { message, type: 'alert-danger' }
    },
    clear() {
      this.alert = null
    },
  },
})
