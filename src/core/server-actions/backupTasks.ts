import { webAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { maybe, orEmpty, readBy } from '@/core/api/readAs'
import { confirm, showError, showFailure, showUnsureOutcome, whileWaiting } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { serviceAddress } from '@/core/services/addresses'
import type { ServerProps } from './serverAction'

/** Asks for confirmation, then deletes a backup permanently. Resolves with false if the customer cancels. */
export async function deleteBackup({ module, id }: ServerProps, name: string) {
  const { t } = translator.global
  const isConfirmed = await confirm({
    icon: 'warning',
    title: t('common.confirm.title'),
    text: `${name}\n${t('common.confirm.delete')}`,
    confirmText: t('common.buttons.delete'),
    cancelText: t('common.buttons.cancel'),
  })
  if (!isConfirmed) return false
  try {
    await whileWaiting(() => apiClient.delete(serviceAddress(module, id, 'backups', name)))
  } catch (failure) {
    logFailure('backup could not be deleted', failure)
    await showUnsureOutcome(failure, 'backups')
  }
  return true
}

const whereabouts = orEmpty({ location: maybe(readBy(webAddress)) })

/** Requests the URL of a backup's file, and opens it in the browser. */
export async function downloadBackup({ module, id }: ServerProps, name: string) {
  try {
    const { location: address } = await whileWaiting(() =>
      apiClient.get(serviceAddress(module, id, 'backups', name, 'download'), whereabouts),
    )
    if (address) location.assign(address)
    else await showError(translator.global.t('portal.failures.noBackupAddress'))
  } catch (failure) {
    logFailure('backup could not be downloaded', failure)
    await showFailure(failure)
  }
}
