import { readAs, readBy, type Read } from '@/core/api/readAs'
import { invoiceIds } from '../invoices/invoiceIds'

/** Reads an empty text as `undefined`. */
const words = readBy<string | undefined>(value => readAs<string>('', value) || undefined)

const reply = {
  text: words,
  message: words,
  /** A billed action returns its invoices in one of these two fields. */
  invoice: invoiceIds,
  iids: invoiceIds,
  /** The id of the job that the server has queued. */
  queueId: 0,
}

/** Reads the response to a service action: an object, a plain text or nothing. */
export const actionReply = readBy(answer =>
  readAs(reply, typeof answer === 'string' ? { text: answer } : answer),
)
export type ActionReply = Read<typeof reply>

/** Returns the provider's message, which is HTML, or an empty text. */
export const wordsOf = ({ text, message }: ActionReply) => text ?? message ?? ''
