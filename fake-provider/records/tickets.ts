import type { TicketAnswer, TicketAttachment, TicketPost, TicketSummary } from '@/views/tickets/ticketRecords'
import { recordsOf, type Session } from '../provider'

/** A ticket as the provider stores it. */
export interface TicketRecord extends Omit<TicketAnswer, 'st_count' | 'ticket'> {
  ticket: TicketSummary & TicketAnswer['ticket']
  /** The ticket is waiting for an answer from support. */
  isWaiting?: boolean
}

const [minute, hour, day] = [60, 3600, 86_400]
export const now = () => Math.floor(Date.now() / 1000)

/** Escapes plain text for HTML and keeps its line breaks. */
const asMarkup = (text: string) =>
  text.replace(/[&<>]/g, sign => `&#${sign.charCodeAt(0)};`).replaceAll('\n', '<br>')

const post = (changes: Partial<TicketPost> = {}): TicketPost => ({
  contents: '<p>Thank you for writing. We are looking into it.</p>',
  author: 'Halvex Support',
  kind: 'staff',
  created: now(),
  rating: undefined,
  files: [],
  ...changes,
})

/** Adds a post and updates the ticket's fields for the list. */
export function addPost({ ticket, posts }: TicketRecord, changes: Partial<TicketPost>) {
  const added = post(changes)
  posts.push(added)
  ticket.lastreplier = added.author
  ticket.lastactivity = ticket.updated = added.created
  ticket.hasattachments += added.files.length
}

interface Opening {
  ticketmaskid: string
  subject: string
  status?: string
  posts: Partial<TicketPost>[]
}

export function ticketRecord({ ticketmaskid, subject, status = 'Open', posts }: Opening): TicketRecord {
  const created = posts[0]?.created ?? now()
  const record: TicketRecord = {
    ticket: {
      ticketmaskid,
      subject,
      ticketstatustitle: status,
      hasattachments: 0,
      lastreplier: '',
      lastactivity: created,
      created,
      updated: created,
    },
    posts: [],
    files: {},
    suppressed_email: '',
    custom_values: {},
  }
  posts.forEach(one => addPost(record, one))
  return record
}

export const customerPost = ({ customer }: Session, text: string, files: TicketAttachment[] = []) => ({
  contents: asMarkup(text),
  author: customer.name,
  kind: 'user' as const,
  files,
})

/** A small image of a line with a step in it. */
const picture: TicketAttachment = {
  name: 'refused-mails.png',
  type: 'image/png',
  content:
    'iVBORw0KGgoAAAANSUhEUgAAAPAAAAB4AgMAAACx2Je0AAAADFBMVEX29/1DYe7IzeHcNUXRO2YaAAAARUlEQVR42u3UsQkAIAxFwSzpki6pXQorUUECd6X4mxQvAqCwfsH1uDVSqTGIPvBYSwf//o0RfZRr6cLu28cxiL7oA1Q3AQ3X7xHhlVwpAAAAAElFTkSuQmCC',
}

const recentTickets = (session: Session) => [
  ticketRecord({
    ticketmaskid: 'HVX-204-88121',
    subject: 'How do I add a second address to my VPS?',
    status: 'In Progress',
    posts: [
      {
        ...customerPost(
          session,
          'I have bought a second address for web1.sample.example.\n\nWhat do I have to do so that it answers?',
        ),
        created: now() - 5 * hour,
      },
      {
        contents: `<p>Hello,</p><p>add it to the server's network settings and apply them:</p>
<pre><code class="language-yaml"># /etc/netplan/50-halvex.yaml
network:
  ethernets:
    eth0:
      addresses:
        - 203.0.113.12/24
        - 203.0.113.200/32</code></pre>
<pre><code class="language-bash">sudo netplan try && ip address show eth0</code></pre>
<p>If it does not answer then, allow us to access the server and we will look.</p>`,
        rating: 'liked',
        created: now() - 2 * hour,
      },
    ],
  }),
  ticketRecord({
    ticketmaskid: 'HVX-198-10455',
    subject: 'Invoice for my accountant',
    status: 'On Hold',
    posts: [
      {
        ...customerPost(session, 'Can you send my invoices to her by yourselves?'),
        created: now() - 3 * day,
      },
      {
        contents: '<p>Gladly. Please have her write to us here, so that we know the address.</p>',
        created: now() - 70 * hour,
      },
      {
        contents: '<p>This is my address. Thank you!</p>',
        author: 'Alex Ledger',
        kind: 'participant',
        created: now() - 50 * hour,
      },
    ],
  }),
  ticketRecord({
    ticketmaskid: 'HVX-171-60032',
    subject: 'Reverse DNS for mail',
    status: 'Closed',
    posts: [
      {
        ...customerPost(session, 'Some of my mails are refused. Is it the name of the address?', [picture]),
        created: now() - 210 * hour,
      },
      { contents: '<p>It is. We have set it to mail.sample.example.</p>', created: now() - 200 * hour },
    ],
  }),
]

const oldSubjects = [
  'Server does not answer',
  'Move my web site to PHP 8',
  'Question on my last invoice',
  'Restore a file from a backup',
  'Certificate is about to expire',
  'Mail from my shop ends up as spam',
  'Please raise my quota',
  'Transfer of a domain',
]

/** Returns one ticket every 5 days, or every 8 hours for an account with thousands of records. Newest first. */
const oldTickets = (session: Session) => {
  const { hasThousands } = session.customer
  return Array.from({ length: hasThousands ? 3000 : 400 }, (_, position) => {
    const created = now() - 12 * day - position * (hasThousands ? 8 * hour : 5 * day)
    return ticketRecord({
      ticketmaskid: `HVX-${100 + (position % 60)}-${59_000 - position}`,
      subject: oldSubjects[position % oldSubjects.length] ?? '',
      status: position % 45 ? 'Closed' : 'On Hold',
      posts: [
        { ...customerPost(session, 'Can you help me with this?'), created },
        { contents: '<p>This is done. Is there anything else?</p>', created: created + 40 * minute },
      ],
    })
  })
}

/** A ticket whose author gets no e-mails, because mails to their address have bounced. */
const ticketWithoutMail = (session: Session) => ({
  ...ticketRecord({
    ticketmaskid: 'HVX-169-50718',
    subject: 'I get no mail from you',
    status: 'On Hold',
    posts: [
      {
        ...customerPost(session, 'Your answers do not reach me. Is my address right?'),
        created: now() - 10 * day,
      },
      {
        contents: '<p>Our mails to it come back, so we have stopped them. Do you have another one?</p>',
        created: now() - 9 * day,
      },
    ],
  }),
  suppressed_email: 'old.studio@example.com',
})

const allTicketsOf = recordsOf((session): TicketRecord[] =>
  session.customer.isEmpty
    ? []
    : [...recentTickets(session), ticketWithoutMail(session), ...oldTickets(session)],
)

const supportNeeds = 20

/** Adds an answer from support if the ticket has waited for `supportNeeds` seconds. */
function answerAsSupport(record: TicketRecord) {
  const { ticket, custom_values } = record
  const answeredAt = ticket.lastactivity + supportNeeds
  if (!record.isWaiting || answeredAt > now()) return
  record.isWaiting = false
  ticket.ticketstatustitle = 'In Progress'
  const mayEnter = custom_values[11]?.fieldvalue === 'y'
  addPost(record, {
    contents: mayEnter
      ? '<p>Thank you for writing. We have signed in to your server and are looking into it.</p>'
      : '<p>Thank you for writing. If you allow us to access your server, we can look into it there.</p>',
    created: answeredAt,
  })
}

/** Returns the session's tickets, including the answers that are due from support by now. */
export function ticketsOf(session: Session): TicketRecord[] {
  const tickets = allTicketsOf(session)
  tickets.forEach(answerAsSupport)
  return tickets
}
