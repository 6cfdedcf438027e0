import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { asList, asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText, logFailure } from '@/core/api/failures'
import type { TicketSearchHit, TicketStatusCount, TicketSummary } from './ticketRecords'

type Value = number | string

/** What the list is asked for; what is absent stays as it was last time. */
export interface TicketListQuery {
  view?: Value | null
  page?: Value | null
  limit?: Value | null
  period?: Value | null
  search?: Value | null
  sortcol?: Value | null
  sortdir?: Value | null
}

interface TicketListAnswer {
  tickets?: TicketSummary[]
  st_count?: TicketStatusCount[]
  view?: string
  selected_period?: Value
  currentPage?: Value
  limit?: Value
  pages?: Value
  offset?: Value
  total?: { tickets?: Value }
  ima?: string
  custid?: Value
}

const failed = 'Failed to load tickets'

/** An answer without rows is an empty list, unless it says what is wrong. */
const asTicketList = (answer: TicketListAnswer | null) =>
  asRecord(answer, failureText(answer, '') ? 'tickets' : undefined)

let latest = 0

/** One page of the customer's tickets, and how it was chosen. */
export const useTicketStore = defineStore('tickets', {
  state: () => ({
    tickets: [] as TicketSummary[],
    st_count: [] as TicketStatusCount[],
    /** The status that the list is limited to; empty for all. */
    view: '',
    currentPage: 1 as Value,
    limit: '' as Value,
    /** In days, or "all". */
    period: 30 as Value,
    pages: 1 as Value,
    offset: 0 as Value,
    totalTickets: 0 as Value,
    search: '',
    sortcol: '',
    sortdir: '',
    ima: undefined as string | undefined,
    custid: undefined as Value | undefined,
    loading: false,
    error: false as string | false,
  }),
  actions: {
    async fetchTickets(query: TicketListQuery = {}) {
      const turn = ++latest
      Object.assign(this, { loading: true, error: false })
      const asked = {
        view: String(query.view ?? this.view),
        page: query.page ?? this.currentPage,
        limit: query.limit ?? this.limit,
        period: query.period ?? this.period,
        search: String(query.search ?? this.search),
        sortcol: query.sortcol ?? this.sortcol,
        sortdir: query.sortdir ?? this.sortdir,
      }
      const fields = Object.entries(asked).flatMap(([name, value]) =>
        value === '' ? [] : [[name, String(value)]],
      )
      try {
        const address = `${apiAddress('tickets')}?${new URLSearchParams(fields)}`
        const answer = asTicketList(await apiClient.get<TicketListAnswer | null>(address))
        // A newer request is for what the customer wants to see now.
        if (turn === latest) this.take(answer, asked)
      } catch (failure) {
        logFailure('Ticket fetch failed:', failure)
        if (turn === latest) this.error = failureText(failure, failed) || false
      }
      if (turn === latest) this.loading = false
    },

    take(answer: TicketListAnswer, asked: { view: string; page: Value; limit: Value; search: string }) {
      this.ima = answer.ima
      this.custid = answer.custid
      this.view = answer.view ?? asked.view
      this.period = answer.selected_period ?? 30
      this.currentPage = answer.currentPage ?? asked.page
      this.limit = answer.limit ?? asked.limit
      this.pages = answer.pages ?? 1
      this.offset = answer.offset ?? 0
      this.totalTickets = answer.total?.tickets ?? 0
      this.search = asked.search
      this.st_count = answer.st_count ?? this.st_count
      this.tickets = asList(answer.tickets ?? [])
    },

    /** Resolves with the tickets whose id or subject holds a text. The list stays as it is. */
    async searchTickets(term: string): Promise<TicketSearchHit[]> {
      const hits = await apiClient.get<TicketSearchHit[] | null>(apiAddress('tickets', 'search', term))
      return hits ? asList(hits) : []
    },
  },
})
