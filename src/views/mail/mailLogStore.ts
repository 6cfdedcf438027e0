import { defineStore } from 'pinia'
import type { MailLogEntry } from './mailMessage'

/** The messages that the log showed last, for a provider that tells no more of a single one. */
export const useMailLogStore = defineStore('mailLog', {
  state: () => ({ messages: [] as MailLogEntry[] }),
})
