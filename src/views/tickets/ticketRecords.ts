import { must, oneOf, tableOf, type Read } from '@/core/api/readAs'

/** A Unix timestamp in seconds, or 0 if the provider sends none. */
const moment = 0

/** A row of the ticket list. */
export const ticketSummary = {
  /** The public id, used in URLs. */
  ticketmaskid: must(''),
  ticketstatustitle: '',
  /** 0 if there are none. */
  hasattachments: 0,
  subject: '',
  lastreplier: '',
  lastactivity: moment,
}
export type TicketSummary = Read<typeof ticketSummary>

export const ticketStatusCount = { ticketstatustitle: must(''), st_count: '' }
export type TicketStatusCount = Read<typeof ticketStatusCount>

export const ticketSearchHit = {
  ticketmaskid: must(''),
  ticketstatusid: 0,
  subject: '',
  /** A date that is already formatted. */
  lastactivity_time: '',
}
export type TicketSearchHit = Read<typeof ticketSearchHit>

export const ticketAttachment = {
  name: 'file',
  /** Base64-encoded. */
  content: must(''),
  /** The MIME type, such as "image/png". */
  type: '',
}
export type TicketAttachment = Read<typeof ticketAttachment>

export const ticketPost = {
  /** HTML. */
  contents: '',
  author: '',
  kind: oneOf('staff', 'user', 'participant'),
  created: moment,
  rating: oneOf('liked', 'disliked'),
  files: [ticketAttachment],
}
export type TicketPost = Read<typeof ticketPost>

/** A ticket's custom fields, by number. A field whose value is null was cleared, so it is read as an empty text. */
const customValues = tableOf({ fieldvalue: '' })
export type CustomValues = Read<typeof customValues>

export const ticketAnswer = {
  ticket: must({ subject: '', ticketstatustitle: '', created: moment, updated: moment }),
  posts: [ticketPost],
  st_count: [ticketStatusCount],
  /** Files attached to the ticket itself instead of a post, by id. */
  files: tableOf(ticketAttachment),
  /** The customer's email address if mail to it has been disabled, otherwise empty. */
  suppressed_email: '',
  custom_values: customValues,
}
export type TicketAnswer = Read<typeof ticketAnswer>

export const ticketRoute = (ticketmaskid: string) => `/tickets/${encodeURIComponent(ticketmaskid)}`
