import { apiAddress } from '@/core/api/addresses'
import { buildAuthHeaders } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { fetchInTime } from '@/core/api/fetchInTime'
import { showError, whileWaiting } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { router } from '@/core/router/router'
import { useAuthStore } from '@/core/stores/authStore'
import { downloadFile } from '@/core/widgets/downloadFile'

/** The name that the provider gives a file, if it does. */
export const fileNameOf = (disposition: string | null) =>
  /filename="?([^";\r\n]+)/i.exec(disposition ?? '')?.[1]

/** A refusal or a notice of maintenance in a file's place, whatever its status says; no format begins like these. */
const isNotice = (beginning: string) => /^\s*(\{|null$|<!doctype)/i.test(beginning)

async function fetchExport(format: string, status: string) {
  const { sessionId, apiKey } = useAuthStore()
  const query = `st=${encodeURIComponent(status)}&ex=${encodeURIComponent(format)}`
  const address = `${apiAddress('affiliate', 'download')}?${query}`
  const response = await fetchInTime(address, { headers: buildAuthHeaders(address, { sessionId, apiKey }) })
  if (!response.ok) throw new Error(`Download failed: ${response.status}`)

  const content = await response.blob()
  if (isNotice(await content.slice(0, 100).text())) throw new Error('The answer is no file')
  const name = fileNameOf(response.headers.get('Content-Disposition')) ?? `Halvex_Affiliates.${format}`
  return { name, content }
}

/** Saves the customer's signups as a file: all of them, or those of a status. Ends when he has read how it failed. */
export async function downloadSignups(format: string, status: string) {
  try {
    const { name, content } = await whileWaiting(() => fetchExport(format, status))
    downloadFile(name, content, content.type)
  } catch (failure) {
    logFailure('Export failed', failure)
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
