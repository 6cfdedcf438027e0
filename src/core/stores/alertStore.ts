import { defineStore } from 'pinia'

export interface AlertMessage {
  message: string
  type: 'alert-success' | 'alert-danger'
}

/** The one message above the page; the next navigation clears it. */
export const useAlertStore = defineStore('alert', {
  state: () => ({ alert: null as AlertMessage | null }),
  actions: {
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
