import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { isOutcomeUnknown, logFailure } from '@/core/api/failures'
import { confirm, showUnsureOutcome, showSuccess, whileWaiting } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { actionReply } from '@/core/services/actions/actionReply'
import { keepFocus } from '@/core/widgets/keepFocus'

/** Deletes a zone or a record after a confirmation, shows the outcome, and reloads the screen's data. */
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
    // The reload removes the row and its focused button, so `keepFocus` waits for both the reload and the dialog.
    await keepFocus(() => Promise.all([reload(), showSuccess(message ?? text ?? t('common.alerts.success'))]))
  } catch (reason) {
    logFailure('dns deletion failed', reason)
    // Reload, because the zone or record may be gone even though no answer came.
    if (isOutcomeUnknown(reason)) void reload()
    await showUnsureOutcome(reason, 'list')
  }
}
