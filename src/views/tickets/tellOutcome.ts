import { failureText, isOutcomeUnknown, logFailure, OutdatedAnswer, outcomeText } from '@/core/api/failures'
import { showError, showSuccess, showWarning } from '@/core/dialogs/dialogs'

/**
 * Runs a ticket request, which resolves with the provider's message, and shows the outcome in a dialog. Returns whether
 * the request succeeded, or `undefined` if the outcome is unknown: reload the ticket to find out.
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
