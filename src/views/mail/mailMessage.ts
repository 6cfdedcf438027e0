import { asText } from '@/core/services/list/serviceRows'

/** What has become of a message: null is new, 0 has failed, 1 is delivered, 2 waits for another try. */
export type Delivery = null | 0 | 1 | 2

/** A server's answer to one try to deliver a message. */
export interface DeliveryAttempt {
  time: string
  delivered: Delivery
  code: number | string
  response: string
}

/** A message as the log lists it. */
export interface MailLogEntry extends Omit<DeliveryAttempt, 'time'> {
  id: number | string
  created: string
  to: string
  from: string
  subject: string
  /** The address of the customer's server that handed it over. */
  origin: string
}

export interface MailLogPage {
  total: number | string
  limit: number | string
  emails: MailLogEntry[] | Record<string, MailLogEntry>
}

/** One message with its way in time. */
export interface MailMessage extends MailLogEntry {
  attempts?: DeliveryAttempt[]
}

const outcomes = new Map<unknown, { label: string; colour: string }>([
  [null, { label: 'New', colour: 'info' }],
  [0, { label: 'Failed', colour: 'danger' }],
  [1, { label: 'Success', colour: 'success' }],
  [2, { label: 'Deferred', colour: 'warning' }],
])

/** Any other value is shown as it is. */
export const outcomeOf = (delivered: unknown) =>
  outcomes.get(delivered) ?? { label: asText(delivered), colour: 'secondary' }
