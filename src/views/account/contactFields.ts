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

type Field = (typeof contactFields)[number]
export type Switch = Extract<Field, `disable_${string}`>
export type ContactForm = Record<Exclude<Field, Switch>, string> & Record<Switch, boolean>

const isSwitch = (field: Field): field is Switch => field.startsWith('disable_')

/** The form as the account stands. The provider writes switches as 0 and 1. */
export const contactOf = (account: AccountRecord) =>
  Object.fromEntries(
    contactFields.map(field => [
      field,
      isSwitch(field) ? Boolean(Number(account[field])) : (account[field] ?? ''),
    ]),
  ) as ContactForm
