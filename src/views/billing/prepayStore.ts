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
    /** Whether the funds pay new invoices automatically. */
    prepay_automatic_use: maybe(false),
  }),
  history: [{ history_timestamp_disp: '', desc: '', amt_used: '' }],
}
export type PrepayRecord = Read<typeof prepayRecord>

/** Module names; "default" means all modules. */
const moduleNames = readBy(names => ({ default: 'All', ...readAs(tableOf(''), names) }))

/** A page of the customer's prepaid funds. Numbers that the provider leaves out are 0. */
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
    /** The error message if the latest request failed. */
    error: '',
    ...readAs(prepaysAnswer, {}),
  }),
  actions: {
    /** Loads a page. The previous page stays in the store until then. */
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
