import { recordsOf } from '../provider'

export interface Ticket {
  ticketmaskid: string
  ticketstatustitle: string
  hasattachments: number
  subject: string
  lastreplier: string
  /** In seconds since 1970. */
  lastactivity: number
}

const hour = 3600
const now = () => Math.floor(Date.now() / 1000)

export const ticket = (changes: Partial<Ticket> = {}): Ticket => ({
  ticketmaskid: 'HVX-204-88121',
  ticketstatustitle: 'Open',
  hasattachments: 0,
  subject: 'How do I add a second address to my VPS?',
  lastreplier: 'Support',
  lastactivity: now() - 2 * hour,
  ...changes,
})

export const ticketsOf = recordsOf(({ customer }) =>
  customer.isEmpty
    ? []
    : [
        ticket(),
        ticket({
          ticketmaskid: 'HVX-198-10455',
          ticketstatustitle: 'On Hold',
          subject: 'Invoice for my accountant',
          lastreplier: customer.name,
          lastactivity: now() - 50 * hour,
        }),
        ticket({
          ticketmaskid: 'HVX-171-60032',
          ticketstatustitle: 'Closed',
          subject: 'Reverse DNS for mail',
          lastactivity: now() - 200 * hour,
        }),
      ],
)
