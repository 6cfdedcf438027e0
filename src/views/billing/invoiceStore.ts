import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { apiAddress } from '@/core/api/addresses'
import { isYes } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText, logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { maybe, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'

/** Reads true, 1 and the like as "Yes", and false or 0 as "No". Any other text stays as it is. */
const paidWord = readBy(value => {
  if (isYes(value)) return 'Yes'
  return [false, 0, '0'].some(no => no === value) ? 'No' : readAs('', value)
})

const invoiceRow = {
  id: maybe(0),
  date: '',
  /** Starts with the year and month: 2026-12. */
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

/** Options of the month and year filters, by number. */
const periods = { months_arr: tableOf(''), years_arr: tableOf('') }
const invoices = { rows: [invoiceRow], ...periods }

const newest = newestLoad()

export const useInvoiceStore = defineStore('invoices', {
  state: () => ({
    ...readAs(invoices, {}),
    loading: false,
    /** The error message if the latest request for the list failed. */
    failure: '',
  }),
  actions: {
    async getAll() {
      Object.assign(this, { loading: true, failure: '' })
      try {
        const { rows, ...periods } = await newest(
          () => apiClient.get(apiAddress('billing', 'invoices'), { ...invoices, rows: must(invoices.rows) }),
          // Customers look here for the outcome of a payment. If one is still running, load again after it.
          () => void this.getAll(),
        )
        // There can be thousands of rows. They never change, so they needn't be reactive.
        Object.assign(this, { rows: markRaw(rows), ...periods })
      } catch (reason) {
        if (reason instanceof OutdatedAnswer) return
        logFailure('Failed to load the invoices', reason)
        this.failure = failureText(reason)
      }
      this.loading = false
    },

    /** Returns the markup of an invoice, as rendered by the provider. */
    getInvoice: (id: number) => apiClient.get(apiAddress('billing', 'invoices', id), ''),
  },
})
