import { fetchFile, UnreachableFile } from '@/core/api/fetchFile'
import { logFailure } from '@/core/api/failures'
import { showFailure, whileWaiting } from '@/core/dialogs/dialogs'
import { downloadFile } from '@/core/widgets/downloadFile'
import { panelLink } from '../panelLink'

/** Opens a file beside the portal, or in its place where the browser opens no tab so long after a press. */
function openFile(address: string) {
  const tab = window.open(address)
  if (tab) tab.opener = null
  else location.assign(address)
}

/**
 * Its address opens the customer's session. As a link, it would stay in the browser's history and be handed on; that is for
 * an API on another host that allows nothing else.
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

/** Saves one invoice as a PDF. */
export const saveInvoicePdf = (module: string, id: string | number) =>
  savePdf(`invoice-${id}.pdf`, { choice: 'view_invoice', module, id: String(id) })

/** Saves the list of all the account's invoices as a PDF. */
export const saveInvoiceListPdf = () => savePdf('invoices.pdf', { choice: 'view_invoices' })
