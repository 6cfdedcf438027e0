import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText, logFailure } from '@/core/api/failures'

export interface PrepayHistoryEntry {
  history_id: number
  history_timestamp_disp: string
  desc: string
  amt_used: string
}

export interface PrepayRecord {
  prepay: {
    prepay_id: number
    /** Empty for all modules. */
    prepay_module: string
    prepay_remaining_disp: string
    /** "1" when invoices use the funds by themselves. */
    prepay_automatic_use: string
  }
  history: PrepayHistoryEntry[]
}

/** The provider writes numbers as such or as texts. */
export interface PrepaysAnswer {
  error: unknown
  custid: number
  ima: string
  /** Names by module; "default" stands for all of them. */
  modules: Record<string, string>
  prepays: PrepayRecord[] | Record<string, PrepayRecord>
  total_pages: number | string
  total_records: number
  limit: number
  page: number | string
  curr_page_records: number
  allInfo: unknown
}

interface PrepaysState extends PrepaysAnswer {
  loading: boolean
  failure: string
  total_pages: number
  page: number
}

const fields = [
  ...['error', 'custid', 'ima', 'modules', 'prepays', 'total_pages', 'total_records'],
  ...['limit', 'page', 'curr_page_records', 'allInfo'],
] as (keyof PrepaysAnswer)[]

/** The latest request; the answer to an earlier one is dropped. */
let latest = 0

export const usePrepayStore = defineStore('prepays', {
  state: (): PrepaysState => ({
    loading: false,
    /** Why the last request failed. */
    failure: '',
    error: false,
    custid: 0,
    ima: 'client',
    modules: { default: 'All' },
    prepays: [],
    total_pages: 1,
    total_records: 0,
    limit: 0,
    page: 1,
    curr_page_records: 0,
    allInfo: null,
  }),
  actions: {
    /** The store keeps the page that is shown until another one has arrived. */
    async load(page?: number) {
      const turn = ++latest
      this.loading = true
      this.failure = ''
      try {
        const address = apiAddress('billing', 'prepays') + (page ? `?page=${page}` : '')
        const answer = asRecord(await apiClient.get<PrepaysAnswer | null>(address), 'prepays')
        if (turn !== latest) return
        this.$reset()
        Object.assign(this, Object.fromEntries(fields.map(field => [field, answer[field]])))
        this.$patch({ page: Number(answer.page), total_pages: Number(answer.total_pages) })
        console.info('prepaid funds', answer)
      } catch (reason) {
        if (turn !== latest) return
        logFailure('api failed', reason)
        Object.assign(this, { loading: false, failure: failureText(reason) })
      }
    },
  },
})
