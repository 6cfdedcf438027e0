import { readAs, readBy, type Read } from '@/core/api/readAs'
import { invoiceIds } from '../invoices/invoiceIds'

/** An empty text says nothing. */
const words = readBy<string | undefined>(value => readAs<string>('', value) || undefined)

const reply = {
  text: words,
  message: words,
  /** The invoices of a billed action. */
  invoice: invoiceIds,
  iids: invoiceIds,
  /** The job that a server has queued. */
  queueId: 0,
}

/** What an action on a service answers: a record, a bare text, or nothing. */
export const actionReply = readBy(answer =>
  readAs(reply, typeof answer === 'string' ? { text: answer } : answer),
)
export type ActionReply = Read<typeof reply>

/** The provider's own words, which are markup. */
export const wordsOf = ({ text, message }: ActionReply) => text ?? message ?? ''
