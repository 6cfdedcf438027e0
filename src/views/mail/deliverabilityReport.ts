import { anything, inOrder, maybe, must, readAs, readBy } from '@/core/api/readAs'

const row = readBy(entry => {
  const [name, bounces, delivered, percent] = readAs(inOrder(anything), entry)
  return name === undefined
    ? undefined
    : {
        name: readAs('', name),
        bounces: readAs(0, bounces),
        delivered: readAs('', delivered),
        percent: readAs('', percent),
      }
})

/** How much of a relay's mail came back. */
export const deliverabilityReport = {
  /** What the rows are: senders or domains. */
  col1: '',
  header: '',
  percent: maybe(0),
  stat: { bounced: maybe(0), delivered: maybe(0) },
  table_data: must([row]),
}
