import { anything, inOrder, maybe, readAs, readBy } from '@/core/api/readAs'
import { nameOf } from './mailStats'

/** Returns a percentage as received, but rounds three or more decimals to two. */
const percentOf = (value: unknown) => {
  const text = readAs<string>('', value)
  return text && `${/^\d*\.\d{3,}$/.test(text) ? Number(text).toFixed(2) : text}%`
}

const row = readBy(entry => {
  const values = readAs(inOrder(anything), entry)
  const [name, bounces, delivered, percent] = values
  if (!values.length) return undefined
  return {
    name: nameOf(readAs('', name)),
    bounces: readAs(0, bounces),
    delivered: readAs('', delivered),
    percent: percentOf(percent),
  }
})

/** The bounced and delivered messages of a relay. */
export const deliverabilityReport = {
  /** The heading of the first column, which lists senders or domains. */
  col1: '',
  header: '',
  percent: maybe(0),
  stat: { bounced: maybe(0), delivered: maybe(0) },
  table_data: [row],
}
