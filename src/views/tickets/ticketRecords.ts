import { must, oneOf, tableOf, type Read } from '@/core/api/readAs'

/** In seconds since 1970; zero where the provider tells none. */
const moment = 0

/** A ticket as the list shows it. */
export const ticketSummary = {
  /** The public id, which stands in addresses. */
  ticketmaskid: must(''),
  ticketstatustitle: '',
  /** Zero for none. */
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
  /** In words. */
  lastactivity_time: '',
}
export type TicketSearchHit = Read<typeof ticketSearchHit>

export const ticketAttachment = {
  name: 'file',
  /** In Base64. */
  content: must(''),
  /** Such as "image/png". */
  type: '',
}
export type TicketAttachment = Read<typeof ticketAttachment>

export const ticketPost = {
  /** Markup. */
  contents: '',
  author: '',
  kind: oneOf('staff', 'user', 'participant'),
  created: moment,
  rating: oneOf('liked', 'disliked'),
  files: [ticketAttachment],
}
export type TicketPost = Read<typeof ticketPost>

/** The provider's own fields of a ticket, by number. One without a value was emptied, and is no missing one. */
const customValues = tableOf({ fieldvalue: '' })
export type CustomValues = Read<typeof customValues>

export const ticketAnswer = {
  ticket: must({ subject: '', ticketstatustitle: '', created: moment, updated: moment }),
  posts: [ticketPost],
  st_count: [ticketStatusCount],
  /** Those of the ticket itself, by id. */
  files: tableOf(ticketAttachment),
  /** The customer's address that takes no mail any more. */
  suppressed_email: '',
  custom_values: customValues,
}
export type TicketAnswer = Read<typeof ticketAnswer>

export const ticketRoute = (ticketmaskid: string) => `/tickets/${encodeURIComponent(ticketmaskid)}`
