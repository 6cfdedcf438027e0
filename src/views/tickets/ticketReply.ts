import { oneOf, readAs, readBy } from '@/core/api/readAs'

const reply = { status: oneOf('success'), success: false, message: '', text: '' }

/** The provider's words on a reply or on the access to a server; it took them if it says so. */
export const ticketReply = readBy(answer => {
  const { status, success, message, text } = readAs(reply, answer)
  return status || success ? message || text : undefined
})

/** Its words on a closed ticket: a record, a bare text or none. */
export const closingReply = readBy(answer => {
  if (typeof answer === 'string') return answer
  const { message, text } = readAs(reply, answer)
  return message || text
})
