import { defineServiceStore } from '@/core/services/defineServiceStore'

/** A mail relay as its list shows it. */
export interface MailRow {
  mail_id: number
  repeat_invoices_cost: string
  mail_username: string
  mail_status: string
  services_name: string
}

export const emptyMail = () => ({
  mail_id: 0,
  mail_username: '',
  mail_ip: '',
  mail_status: '',
  /** The customer's own note. */
  mail_comment: '',
})

export type Mail = ReturnType<typeof emptyMail>

export const useMailStore = defineServiceStore('mail', {
  module: 'mail',
  emptyRow: emptyMail,
  list: 'mailList',
  own: () => ({ mailList: [] as MailRow[], usage_count: 0 as number | string }),
  ownFields: { usage_count: 'usage_count' },
})
