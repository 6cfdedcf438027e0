import { apiAddress } from '@/core/api/addresses'
import { buildAuthHeaders } from '@/core/api/apiClient'
import { logFailure, OutdatedAnswer } from '@/core/api/failures'
import { fetchFile } from '@/core/api/fetchFile'
import { showError, whileWaiting } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { router } from '@/core/router/router'
import { useAuthStore } from '@/core/stores/authStore'
import { downloadFile } from '@/core/widgets/downloadFile'

async function fetchExport(format: string, status: string) {
  const { sessionId, apiKey } = useAuthStore()
  const query = `st=${encodeURIComponent(status)}&ex=${encodeURIComponent(format)}`
  const address = `${apiAddress('affiliate', 'download')}?${query}`
  const headers = buildAuthHeaders(address, { sessionId, apiKey })
  const { name = `Halvex_Affiliates.${format}`, content } = await fetchFile(address, { headers })
  return { name, content }
}

/** Saves the customer's signups as a file: all of them, or those of a status. Ends when he has read how it failed. */
export async function downloadSignups(format: string, status: string) {
  try {
    const { name, content } = await whileWaiting(() => fetchExport(format, status))
    downloadFile(name, content, content.type)
  } catch (failure) {
    logFailure('Export failed', failure)
    if (failure instanceof OutdatedAnswer) return
    const { t } = translator.global
    await showError({ title: t('affiliate.exportFailed'), text: t('affiliate.exportFailedText') })
  }
}

/** The same as soon as the customer stands on the page that he is being led to: its opening ends every wait dialog. */
export function downloadOnArrival(format: string, status: string) {
  const stop = router.afterEach(() => {
    stop()
    void downloadSignups(format, status)
  })
}
