import { defineStore } from 'pinia'
import type { MailLogEntry } from './mailMessage'

/** The messages last shown in the log. The screen of a single message uses them if the provider has no details. */
export const useMailLogStore = defineStore('mailLog', {
  state: () => ({ messages: [] as MailLogEntry[] }),
})
