import { failureText, isOutcomeUnknown, logFailure, OutdatedAnswer, outcomeText } from '@/core/api/failures'
import { showError, showSuccess, showWarning } from '@/core/dialogs/dialogs'

/**
 * Does something with a ticket and tells in a dialog how it ended; the request yields the provider's words. Yields
 * whether it was done, and nothing where the provider's answer was lost: the ticket itself shows it then.
 */
export async function tellOutcome(
  request: () => Promise<string>,
  { done, failed }: { done: string; failed: string },
): Promise<boolean | undefined> {
  try {
    void showSuccess({ title: done, text: await request() })
    return true
  } catch (reason) {
    logFailure(failed, reason)
    if (reason instanceof OutdatedAnswer) return false
    const isUnknown = isOutcomeUnknown(reason)
    const text = isUnknown ? outcomeText(reason, 'tickets') : failureText(reason, '')
    void (text ? showWarning({ title: 'Warning', text }) : showError({ title: 'Error', text: failed }))
    return isUnknown ? undefined : false
  }
}
