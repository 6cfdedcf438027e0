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

/** Downloads the signups with a status, or with `all` every signup. Shows a dialog if that fails. */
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

/** Downloads the signups after the current navigation, which would close the wait dialog. */
export function downloadOnArrival(format: string, status: string) {
  const stop = router.afterEach(() => {
    stop()
    void downloadSignups(format, status)
  })
}
