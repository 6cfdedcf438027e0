import { valueOf } from '@/core/services/list/serviceRows'
import type {
  TicketAnswer,
  TicketAttachment,
  TicketSearchHit,
  TicketSummary,
} from '@/views/tickets/ticketRecords'
import type { Read } from '@/core/api/readAs'
import type { ticketList } from '@/views/tickets/ticketStore'
import { modules } from '../modules'
import { refuse, textOf, type Call, type Endpoints, type Sent, type Session } from '../provider'
import { addPost, customerPost, now, ticketRecord, ticketsOf, type TicketRecord } from '../records/tickets'

/** Returns the services that a ticket can be about. */
const productsOf = (session: Session) =>
  modules.flatMap(({ path, table, rowsOf }) =>
    rowsOf(session).map(row => {
      const id = textOf(valueOf(row, table.id))
      const name = table.search.find(field => field !== table.id) ?? table.id
      return { value: `${path}:${id}`, label: `${table.label} ${id}: ${textOf(valueOf(row, name))}` }
    }),
  )

const recordOf = ({ session, params }: Call): TicketRecord =>
  ticketsOf(session).find(({ ticket }) => ticket.ticketmaskid === params.id) ??
  refuse('There is no such ticket.', { status: 404 })

const holds = (term: string) => (record: TicketRecord) =>
  [record.ticket.ticketmaskid, record.ticket.subject].some(text =>
    text.toLowerCase().includes(term.trim().toLowerCase()),
  )

const newestFirst = (a: TicketRecord, b: TicketRecord) => b.ticket.lastactivity - a.ticket.lastactivity

const statuses = { Open: 7, 'On Hold': 5, Closed: 6, 'In Progress': 4 }

const countByStatus = (tickets: TicketRecord[]) =>
  Object.keys(statuses).map(ticketstatustitle => ({
    ticketstatustitle,
    st_count: tickets.filter(({ ticket }) => ticket.ticketstatustitle === ticketstatustitle).length,
  }))

function ticketsOfPeriod(session: Session, period = '30') {
  const since = period === 'all' ? 0 : now() - Number(period) * 86_400
  return ticketsOf(session).filter(({ ticket }) => ticket.lastactivity >= since)
}

/** Returns a ticket as the list shows it: with `lastactivity` as a string. A single ticket has it as a number. */
const listed = ({ ticket }: TicketRecord): Sent<TicketSummary> => ({
  ...ticket,
  lastactivity: String(ticket.lastactivity),
})

function listTickets({ session, query }: Call): Sent<Read<typeof ticketList>> {
  const { view = '', period = '30', search = '' } = query
  const [page, limit] = [Number(query.page ?? 1), Number(query.limit ?? 50)]
  const ofPeriod = ticketsOfPeriod(session, period).filter(holds(search))
  const found = ofPeriod.filter(({ ticket }) => !view || ticket.ticketstatustitle === view).sort(newestFirst)
  const offset = (page - 1) * limit
  return {
    tickets: found.slice(offset, offset + limit).map(listed),
    st_count: countByStatus(ofPeriod),
    ...{ view, currentPage: page, limit, offset },
    selected_period: period,
    pages: Math.max(1, Math.ceil(found.length / limit)),
    total: { tickets: found.length },
    ima: 'client',
    custid: session.customer.account_id,
  }
}

const hitOf = ({ ticket }: TicketRecord): Sent<TicketSearchHit> => ({
  ticketmaskid: ticket.ticketmaskid,
  ticketstatusid: statuses[ticket.ticketstatustitle as keyof typeof statuses],
  subject: ticket.subject,
  lastactivity_time: new Date(ticket.lastactivity * 1000).toISOString().slice(0, 16).replace('T', ' '),
})

function attachmentsOf({ body }: Call, allowed = /.*/) {
  const files = body.attachments as TicketAttachment[]
  if (files.some(({ type }) => !allowed.test(type))) refuse('Only pictures can be attached to a new ticket.')
  if (files.some(({ content }) => !/^[\w+/]*=*$/.test(content))) refuse('This file is damaged.')
  return files
}

/** Saves the credentials with which support may sign in to the customer's server. */
function keepAccess({ custom_values }: TicketRecord, { body }: Call) {
  const fields = {
    5: 'ip',
    6: 'root_pass',
    8: 'sudo_user',
    9: 'sudo_pass',
    10: 'port_no',
    11: 'server_access',
  }
  for (const [number, field] of Object.entries(fields))
    custom_values[Number(number)] = { fieldvalue: textOf(body[field]) }
}

export default {
  'GET /tickets': listTickets,
  'GET /tickets/search/:term': ({ session, params }) =>
    ticketsOf(session)
      .filter(holds(params.term ?? ''))
      .sort(newestFirst)
      .slice(0, 25)
      .map(hitOf),

  'GET /tickets/new': ({ session }) => ({ products: productsOf(session) }),
  'POST /tickets/new': call => {
    const { session, body } = call
    const [subject, text] = [textOf(body.subject).trim(), textOf(body.body).trim()]
    if (!subject || !text) return { success: 0, text: 'Please tell us what this is about.' }
    const files = attachmentsOf(call, /^image\/(gif|jpeg|png)$/)

    const id = `HVX-300-${session.provider.nextId()}`
    const record = ticketRecord({ ticketmaskid: id, subject, posts: [customerPost(session, text, files)] })
    keepAccess(record, call)
    record.isWaiting = true
    ticketsOf(session).unshift(record)
    return { success: 1, text: `Your ticket ${id} has been opened. We will answer soon.`, ticket: id }
  },

  'GET /tickets/:id': (call): Sent<TicketAnswer> => {
    const { ticket, posts, files, suppressed_email, custom_values } = recordOf(call)
    const st_count = countByStatus(ticketsOfPeriod(call.session))
    return { ticket, posts, st_count, files, suppressed_email, custom_values }
  },
  'POST /tickets/:id': call => {
    const record = recordOf(call)
    if (record.ticket.ticketstatustitle === 'Closed')
      return { status: 'closed', message: 'This ticket is closed. Please open a new one.' }
    addPost(record, customerPost(call.session, textOf(call.body.body), attachmentsOf(call)))
    record.ticket.ticketstatustitle = 'Open'
    record.isWaiting = true
    return { status: 'success', message: 'Your reply has been posted. We will answer soon.' }
  },
  'PUT /tickets/:id': call => {
    keepAccess(recordOf(call), call)
    return { status: 'success', message: 'The access to your server has been saved.' }
  },
  'DELETE /tickets/:id': call => {
    const record = recordOf(call)
    record.ticket.ticketstatustitle = 'Closed'
    record.isWaiting = false
    return { status: 'success', message: 'Your ticket has been closed.' }
  },
} satisfies Endpoints
