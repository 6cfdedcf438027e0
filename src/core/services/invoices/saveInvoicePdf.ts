import { fetchFile, UnreachableFile } from '@/core/api/fetchFile'
import { logFailure } from '@/core/api/failures'
import { showFailure, whileWaiting } from '@/core/dialogs/dialogs'
import { downloadFile } from '@/core/widgets/downloadFile'
import { panelLink } from '../panelLink'

/** Opens a file in a new tab, or in this tab if the browser blocks the new one because the click was too long ago. */
function openFile(address: string) {
  const tab = window.open(address)
  if (tab) tab.opener = null
  else location.assign(address)
}

/**
 * Fetches a PDF and saves it. The URL contains the session id, which a link would leave in the browser's history and in
 * copied URLs. The URL is opened directly only if it's on another host that doesn't let scripts read the file.
 */
async function savePdf(name: string, fields: Record<string, string>) {
  const address = panelLink('pdf.php', fields)
  try {
    const file = await whileWaiting(() => fetchFile(address))
    downloadFile(file.name ?? name, file.content, file.content.type)
  } catch (failure) {
    if (failure instanceof UnreachableFile) {
      openFile(address)
      return
    }
    logFailure(`${name} failed`, failure)
    await showFailure(failure)
  }
}

export const saveInvoicePdf = (module: string, id: string | number) =>
  savePdf(`invoice-${id}.pdf`, { choice: 'view_invoice', module, id: String(id) })

export const saveInvoiceListPdf = () => savePdf('invoices.pdf', { choice: 'view_invoices' })
