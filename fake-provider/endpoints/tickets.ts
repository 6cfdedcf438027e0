import type { Endpoints } from '../provider'
import { ticketsOf } from '../records/tickets'

export default {
  'GET /tickets': ({ session, query }) => {
    const tickets = ticketsOf(session)
    return {
      tickets,
      st_count: [],
      view: query.view ?? '',
      selected_period: query.period ?? 30,
      currentPage: 1,
      limit: 100,
      pages: 1,
      offset: 0,
      total: { tickets: tickets.length },
      ima: 'client',
      custid: session.customer.account_id,
    }
  },
} satisfies Endpoints
