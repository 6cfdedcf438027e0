import { asDone, isRecord, textsOf } from '@/core/api/answers'
import {
  failureText,
  isOutcomeUnknown,
  logFailure,
  OutdatedAnswer,
  paymentFailureText,
} from '@/core/api/failures'
import { showError, showSuccess, showWarning } from '@/core/dialogs/dialogs'

/** What the provider answers to something that was done with a ticket. */
export interface TicketReply {
  status?: string
  message?: string
}

function textOfSuccess(answer: unknown): string {
  if (!isRecord(answer)) return textsOf(answer).join('\n')
  const { status = 'success', message, text } = answer
  if (status === 'success') return textsOf(message ?? text).join('\n')
  const refusal: unknown = answer
  throw refusal
}

/**
 * Does something with a ticket and tells in a dialog how it ended. Yields whether it was done, and nothing where the
 * provider's answer was lost: the ticket itself shows it then.
 */
export async function tellOutcome(
  request: () => Promise<unknown>,
  { done, failed }: { done: string; failed: string },
): Promise<boolean | undefined> {
  try {
    void showSuccess({ title: done, text: textOfSuccess(asDone(await request())) })
    return true
  } catch (reason) {
    logFailure(failed, reason)
    if (reason instanceof OutdatedAnswer) return false
    const isUnknown = isOutcomeUnknown(reason)
    const text = isUnknown ? paymentFailureText(reason, 'tickets') : failureText(reason, '')
    void (text ? showWarning({ title: 'Warning', text }) : showError({ title: 'Error', text: failed }))
    return isUnknown ? undefined : false
  }
}
