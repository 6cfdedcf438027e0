import { anything, inOrder, maybe, readAs, readBy } from '@/core/api/readAs'
import { nameOf } from './mailStats'

/** A percentage as it came, but for the endless digits of a calculated one. */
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

/** How much of a relay's mail came back. */
export const deliverabilityReport = {
  /** What the rows are: senders or domains. */
  col1: '',
  header: '',
  percent: maybe(0),
  stat: { bounced: maybe(0), delivered: maybe(0) },
  table_data: [row],
}
