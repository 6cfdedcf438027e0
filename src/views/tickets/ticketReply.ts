import { readAs, readBy } from '@/core/api/readAs'

const reply = { status: '', message: '' }

/** The provider's words on a reply or on the access to a server; it took them if its status says so. */
export const ticketReply = readBy(answer => {
  const { status, message } = readAs(reply, answer)
  return status === 'success' ? message : undefined
})

/** Its words on a closed ticket: a record, a bare text or none. */
export const closingReply = readBy(answer =>
  typeof answer === 'string' ? answer : readAs(reply, answer).message,
)
