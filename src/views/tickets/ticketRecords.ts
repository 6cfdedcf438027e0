/** A ticket as the list shows it. Numbers may come as texts; times are in seconds since 1970. */
export interface TicketSummary {
  /** The public id, which stands in addresses. */
  ticketmaskid: string
  ticketstatustitle: string
  /** Zero for none. */
  hasattachments: number | string
  subject: string
  lastreplier: string
  lastactivity: number | string
}

export interface TicketStatusCount {
  ticketstatustitle: string
  st_count: number | string
}

export interface TicketSearchHit {
  ticketid: number | string
  ticketmaskid: string
  ticketstatusid: number | string
  subject: string
  /** In words. */
  lastactivity_time: string
}

export interface TicketAttachment {
  name: string
  /** In Base64. */
  content: string
  /** Such as "image/png". */
  type: string
}

export interface TicketPost {
  id: number
  /** Markup. */
  contents: string
  author: string
  kind: 'staff' | 'user' | 'participant'
  created: number | string
  rating: 'liked' | 'disliked' | null
  files: TicketAttachment[]
}

/** The provider's own fields of a ticket, by number; a list serves too. */
export type CustomValues = Partial<Record<number, { fieldvalue: string }>>

export interface TicketAnswer {
  ticket: TicketSummary & { created: number | string; updated: number | string }
  posts?: TicketPost[]
  st_count?: TicketStatusCount[]
  /** Those of the ticket itself, by id. */
  files?: Record<string, TicketAttachment>
  /** The customer's address that takes no mail any more. */
  suppressed_email?: string | null
  custom_values?: CustomValues
}

export const ticketRoute = (ticketmaskid: string) => `/tickets/${encodeURIComponent(ticketmaskid)}`
