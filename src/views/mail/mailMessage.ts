import { maybe, must, readAs, readBy, type Read } from '@/core/api/readAs'

/** What has become of a message: "new", "0" has failed, "1" is delivered, "2" waits for another try. */
const delivery = readBy((delivered): string => (delivered === null ? 'new' : readAs('', delivered)))

/** A server's answer to one try to deliver a message. */
const answer = { delivered: delivery, code: '', response: '' }
export type DeliveryAnswer = Read<typeof answer>

/** A message as the log lists it. */
export const mailLogEntry = {
  ...answer,
  id: '',
  created: '',
  to: '',
  from: '',
  subject: '',
  /** The address of the customer's server that handed it over. */
  origin: '',
}
export type MailLogEntry = Read<typeof mailLogEntry>

export const mailLogPage = { total: maybe(0), limit: maybe(0), emails: [mailLogEntry] }

/** One message with its way in time. */
export const mailMessage = { ...mailLogEntry, id: must(''), attempts: [{ ...answer, time: '' }] }
export type MailMessage = Read<typeof mailMessage>

const outcomes: Record<string, { label: string; colour: string } | undefined> = {
  new: { label: 'New', colour: 'info' },
  0: { label: 'Failed', colour: 'danger' },
  1: { label: 'Success', colour: 'success' },
  2: { label: 'Deferred', colour: 'warning' },
}

/** Any other word is shown as it is. */
export const outcomeOf = (delivered: string) =>
  outcomes[delivered] ?? { label: delivered, colour: 'secondary' }
