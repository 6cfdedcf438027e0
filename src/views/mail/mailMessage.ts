import { maybe, must, readAs, readBy, type Read } from '@/core/api/readAs'

/** The delivery status of a message: "new", "0" (failed), "1" (delivered) or "2" (deferred until the next attempt). */
const delivery = readBy((delivered): string => (delivered === null ? 'new' : readAs('', delivered)))

/** A mail server's response to one delivery attempt. */
const answer = { delivered: delivery, code: '', response: '' }
export type DeliveryAnswer = Read<typeof answer>

export const mailLogEntry = {
  ...answer,
  id: '',
  created: '',
  to: '',
  from: '',
  subject: '',
  /** The IP address of the customer's server, from which the relay received the message. */
  origin: '',
}
export type MailLogEntry = Read<typeof mailLogEntry>

export const mailLogPage = { total: maybe(0), limit: maybe(0), emails: [mailLogEntry] }

/** A single message with its delivery attempts. */
export const mailMessage = { ...mailLogEntry, id: must(''), attempts: [{ ...answer, time: '' }] }
export type MailMessage = Read<typeof mailMessage>

const outcomes: Record<string, { label: string; colour: string } | undefined> = {
  new: { label: 'New', colour: 'info' },
  0: { label: 'Failed', colour: 'danger' },
  1: { label: 'Success', colour: 'success' },
  2: { label: 'Deferred', colour: 'warning' },
}

/** Returns the label and colour of a delivery status. An unknown status is its own label. */
export const outcomeOf = (delivered: string) =>
  outcomes[delivered] ?? { label: delivered, colour: 'secondary' }
