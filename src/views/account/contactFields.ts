import type { AccountRecord } from '@/core/stores/accountRecord'

/** What the contact screen saves, in the order of the request. */
export const contactFields = [
  'name',
  'company',
  'address',
  'address2',
  'city',
  'state',
  'country',
  'zip',
  'phone',
  'timezone',
  'email_invoices',
  'email_abuse',
  'gstin',
  'disable_email_notifications',
  'disable_reset',
  'disable_server_notifications',
  'disable_reinstall',
] as const satisfies (keyof AccountRecord)[]

export type ContactForm = Required<Pick<AccountRecord, (typeof contactFields)[number]>>

/** The form as the account stands. */
export const contactOf = (account: AccountRecord) =>
  Object.fromEntries(contactFields.map(field => [field, account[field]])) as ContactForm
