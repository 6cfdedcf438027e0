import { readAs, readBy } from '@/core/api/readAs'

/** The invoices that an answer names, if any; some ids begin with letters, and 0 stands for none. */
export const invoiceIds = readBy(ids => readAs([''], ids).filter(id => /^\w*\d$/.test(id) && id !== '0'))
