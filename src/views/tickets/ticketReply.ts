import { oneOf, readAs, readBy } from '@/core/api/readAs'

const reply = { status: oneOf('success'), success: false, message: '', text: '' }

/** Reads the provider's message after a reply or a change of the server access. Only an explicit yes is a success. */
export const ticketReply = readBy(answer => {
  const { status, success, message, text } = readAs(reply, answer)
  return status || success ? message || text : undefined
})

/** Reads the provider's message after closing a ticket: an object, a plain text or nothing. */
export const closingReply = readBy(answer => {
  if (typeof answer === 'string') return answer
  const { message, text } = readAs(reply, answer)
  return message || text
})
