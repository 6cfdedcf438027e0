import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { isOutcomeUnknown, logFailure } from '@/core/api/failures'
import { confirm, showUnsureOutcome, showSuccess, whileWaiting } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { actionReply } from '@/core/services/actions/actionReply'
import { keepFocus } from '@/core/widgets/keepFocus'

/** Asks before it deletes a zone or a record, and tells the outcome. What the screen shows is then loaded anew. */
export async function deleteFromDns(
  question: { title: string; text: string },
  segments: (string | number)[],
  reload: () => Promise<void>,
) {
  const { t } = translator.global
  const isConfirmed = await confirm({
    icon: 'error',
    ...question,
    confirmText: t('billing.creditCard.yesDelete'),
    cancelText: t('common.buttons.cancel'),
  })
  if (!isConfirmed) return

  try {
    const request = () => apiClient.delete(apiAddress('dns', ...segments), actionReply)
    const { message, text } = await whileWaiting(request)
    // The button goes with its row, whichever of the two ends first.
    await keepFocus(() => Promise.all([reload(), showSuccess(message ?? text ?? t('common.alerts.success'))]))
  } catch (reason) {
    logFailure('dns deletion failed', reason)
    // Without an answer it may be gone all the same.
    if (isOutcomeUnknown(reason)) void reload()
    await showUnsureOutcome(reason, 'list')
  }
}
