import { maybe, must, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'

const mailRow = {
  mail_id: must(0),
  repeat_invoices_cost: '',
  mail_username: '',
  mail_status: '',
  services_name: '',
}
export type MailRow = Read<typeof mailRow>

export const emptyMail = {
  mail_id: 0,
  mail_username: '',
  mail_ip: '',
  mail_status: '',
  /** The customer's own note. */
  mail_comment: '',
}
export type Mail = Read<typeof emptyMail>

export const useMailStore = defineServiceStore('mail', {
  module: 'mail',
  list: 'mailList',
  row: mailRow,
  service: emptyMail,
  own: { usage_count: maybe(0) },
})
