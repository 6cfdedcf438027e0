import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { failureText, logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { anything, maybe, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'

const prepayRecord = {
  prepay: must({
    prepay_id: must(0),
    /** Empty for all modules. */
    prepay_module: '',
    prepay_remaining_disp: '',
    /** Whether invoices use the funds by themselves. */
    prepay_automatic_use: maybe(false),
  }),
  history: [{ history_timestamp_disp: '', desc: '', amt_used: '' }],
}
export type PrepayRecord = Read<typeof prepayRecord>

/** Names by module; "default" stands for all of them. */
const moduleNames = readBy(names => ({ default: 'All', ...readAs(tableOf(''), names) }))

/** A page of the customer's funds. Its figures are 0 where the provider doesn't tell them. */
const prepaysAnswer = {
  custid: 0,
  ima: 'client',
  modules: moduleNames,
  prepays: [prepayRecord],
  total_pages: 0,
  total_records: 0,
  limit: 0,
  page: 0,
  curr_page_records: 0,
  allInfo: anything,
}
export type PrepaysAnswer = Read<typeof prepaysAnswer>

const newest = newestLoad()

export const usePrepayStore = defineStore('prepays', {
  state: () => ({
    loading: false,
    /** Why the last request failed. */
    error: '',
    ...readAs(prepaysAnswer, {}),
  }),
  actions: {
    /** The store keeps the page that is shown until another one has arrived. */
    async load(page?: number) {
      this.loading = true
      this.error = ''
      try {
        const address = apiAddress('billing', 'prepays') + (page ? `?page=${page}` : '')
        const answer = await newest(
          () => apiClient.get(address, { ...prepaysAnswer, prepays: must([prepayRecord]) }),
          () => void this.load(page),
        )
        this.$reset()
        Object.assign(this, answer, { page: answer.page || page || 1 })
        console.info('prepaid funds', answer)
      } catch (reason) {
        if (reason instanceof OutdatedAnswer) return
        logFailure('api failed', reason)
        Object.assign(this, { loading: false, error: failureText(reason) })
      }
    },
  },
})
