import { emptyMail, type Mail, type MailRow } from '@/views/mail/mailStore'
import { samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

export type MailRecord = Mail & MailRow

export const mail = (changes: Partial<MailRecord> = {}): MailRecord => ({
  ...emptyMail,
  mail_id: 11003,
  repeat_invoices_cost: '4.00',
  mail_username: 'mb11003',
  mail_ip: '198.51.100.30',
  mail_status: 'active',
  services_name: 'Outgoing mail',
  ...changes,
})

export const services: ServiceRecords<MailRecord> = {
  path: 'mail',
  table: {
    id: 'mail_id',
    prefix: 'mail',
    table: 'mail',
    label: 'Mail',
    search: ['mail_id', 'mail_username'],
  },
  rowsOf: samplesOf(() => [mail()]),
  unpaid: { mail_ip: '' },
}
