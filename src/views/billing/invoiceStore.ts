import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { apiAddress } from '@/core/api/addresses'
import { isYes } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText, logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { maybe, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'

/** "Yes" for a paid invoice. */
const paidWord = readBy(value => {
  if (isYes(value)) return 'Yes'
  return [false, 0, '0'].some(no => no === value) ? 'No' : readAs('', value)
})

/** An invoice as the account's list shows it. */
const invoiceRow = {
  id: maybe(0),
  date: '',
  /** Begins with year and month: 2026-12. */
  date_raw: '',
  module: '',
  service: '',
  service_id: 0,
  description: '',
  amount: '',
  paid: paidWord,
  payment_type: '',
  payment_type_id: '',
  payment_description: '',
  paid_on: '',
}
export type InvoiceRow = Read<typeof invoiceRow>

/** Names of the months by their number, and of the years by themselves. */
const periods = { months_arr: tableOf(''), years_arr: tableOf('') }
const invoices = { rows: [invoiceRow], ...periods }

const newest = newestLoad()

export const useInvoiceStore = defineStore('invoices', {
  state: () => ({
    ...readAs(invoices, {}),
    loading: false,
    /** Why the last request for the list failed. */
    failure: '',
  }),
  actions: {
    async getAll() {
      Object.assign(this, { loading: true, failure: '' })
      try {
        const { rows, ...periods } = await newest(
          () => apiClient.get(apiAddress('billing', 'invoices'), { ...invoices, rows: must(invoices.rows) }),
          // Here the customer looks what became of a payment, and may have come before its end.
          () => void this.getAll(),
        )
        // Thousands of rows that never change need no watching.
        Object.assign(this, { rows: markRaw(rows), ...periods })
      } catch (reason) {
        if (reason instanceof OutdatedAnswer) return
        logFailure('Failed to load the invoices', reason)
        this.failure = failureText(reason)
      }
      this.loading = false
    },

    /** Resolves with the invoice as the provider renders it. */
    getInvoice: (id: number) => apiClient.get(apiAddress('billing', 'invoices', id), ''),
  },
})
