import { readAs, readBy } from '@/core/api/readAs'

/** Reads the invoice ids in a response. Some begin with letters, such as `SERVICEvps12`; 0 means no invoice. */
export const invoiceIds = readBy(ids => readAs([''], ids).filter(id => /^\w*\d$/.test(id) && id !== '0'))
