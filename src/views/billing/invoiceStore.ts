import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { apiAddress } from '@/core/api/addresses'
import { asList, asRecord, UnreadableAnswer } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText, logFailure } from '@/core/api/failures'

/** An invoice as the account's list shows it. */
export interface InvoiceRow {
  id: number | string
  date: string
  /** Begins with year and month: 2026-12. */
  date_raw: string
  module: string
  service: string
  service_id: number | string
  description: string
  amount: string
  /** "Yes" for a paid invoice. */
  paid: string
  payment_type: string | null
  payment_type_id: number | string | null
  payment_description: string | null
  paid_on: string | null
}

export interface InvoicesAnswer {
  rows: InvoiceRow[]
  /** Names of the months by their number, and of the years by themselves. */
  months_arr: Record<string, string>
  years_arr: Record<string, string>
}

export const useInvoiceStore = defineStore('invoices', {
  state: () => ({
    rows: [] as InvoiceRow[],
    months_arr: {} as InvoicesAnswer['months_arr'],
    years_arr: {} as InvoicesAnswer['years_arr'],
    loading: false,
    /** Why the last request for the list failed. */
    failure: '',
  }),
  actions: {
    async getAll() {
      Object.assign(this, { loading: true, failure: '' })
      try {
        const answer = await apiClient.get<InvoicesAnswer | null>(apiAddress('billing', 'invoices'))
        const { rows, months_arr, years_arr } = asRecord(answer, 'rows')
        // Thousands of rows that never change need no watching.
        Object.assign(this, { rows: markRaw(asList(rows)), months_arr, years_arr })
      } catch (reason) {
        logFailure('Failed to load the invoices', reason)
        this.failure = failureText(reason)
      } finally {
        this.loading = false
      }
    },

    /** Resolves with the invoice as the provider renders it. */
    async getInvoice(id: number | string) {
      const answer = await apiClient.get<string | object | null>(apiAddress('billing', 'invoices', id))
      if (typeof answer === 'string') return answer
      const refusal: unknown = answer ?? new UnreadableAnswer('There is no invoice in the answer')
      throw refusal
    },
  },
})
