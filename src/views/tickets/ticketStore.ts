import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { failureText, logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { maybe, orEmpty } from '@/core/api/readAs'
import { ticketSearchHit, ticketStatusCount, ticketSummary } from './ticketRecords'
import type { TicketStatusCount, TicketSummary } from './ticketRecords'

type Field = 'view' | 'page' | 'limit' | 'period' | 'search' | 'sortcol' | 'sortdir'

/** The query of the ticket list. An absent field keeps its value from the last request. */
export type TicketListQuery = Partial<Record<Field, string | number | null>>

export const ticketList = {
  /** A missing list is empty. An unreadable list fails the request. */
  tickets: orEmpty([ticketSummary]),
  st_count: maybe([ticketStatusCount]),
  view: maybe(''),
  selected_period: '30',
  currentPage: maybe(''),
  limit: maybe(''),
  pages: 1,
  offset: 0,
  total: { tickets: 0 },
  ima: '',
  custid: 0,
}

const newest = newestLoad()

/** One page of the customer's tickets, with its filter and sorting. */
export const useTicketStore = defineStore('tickets', {
  state: () => ({
    tickets: [] as TicketSummary[],
    st_count: [] as TicketStatusCount[],
    /** The status to filter by; empty for all tickets. */
    view: '',
    currentPage: '1',
    limit: '',
    /** In days, or "all". */
    period: '30',
    pages: 1,
    offset: 0,
    totalTickets: 0,
    search: '',
    sortcol: '',
    sortdir: '',
    ima: '',
    custid: 0,
    loading: false,
    error: false as string | false,
  }),
  actions: {
    async fetchTickets(query: TicketListQuery = {}) {
      this.loading = true
      this.error = false
      const asked = {
        view: String(query.view ?? this.view),
        page: String(query.page ?? this.currentPage),
        limit: String(query.limit ?? this.limit),
        period: String(query.period ?? this.period),
        search: String(query.search ?? this.search),
        sortcol: String(query.sortcol ?? this.sortcol),
        sortdir: String(query.sortdir ?? this.sortdir),
      }
      const fields = Object.entries(asked).filter(([, value]) => value)
      try {
        const address = `${apiAddress('tickets')}?${new URLSearchParams(fields)}`
        const { selected_period, total, ...answer } = await newest(
          () => apiClient.get(address, ticketList),
          () => void this.fetchTickets(asked),
        )
        this.$patch({
          ...answer,
          st_count: answer.st_count ?? this.st_count,
          view: answer.view ?? asked.view,
          currentPage: answer.currentPage ?? asked.page,
          limit: answer.limit ?? asked.limit,
          period: selected_period,
          totalTickets: total.tickets,
          search: asked.search,
        })
      } catch (failure) {
        if (failure instanceof OutdatedAnswer) return
        logFailure('Ticket fetch failed:', failure)
        this.error = failureText(failure, 'Failed to load tickets')
      }
      this.loading = false
    },

    /** Resolves with the tickets whose id or subject contains the term. The list doesn't change. */
    searchTickets: (term: string) =>
      apiClient.get(apiAddress('tickets', 'search', term), orEmpty([ticketSearchHit])),
  },
})
