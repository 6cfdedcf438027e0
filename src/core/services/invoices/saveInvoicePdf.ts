import { fetchFile } from '@/core/api/fetchFile'
import { logFailure } from '@/core/api/failures'
import { showFailure, whileWaiting } from '@/core/dialogs/dialogs'
import { downloadFile } from '@/core/widgets/downloadFile'
import { panelLink } from '../panelLink'

/** Its address opens the customer's session. As a link, it would stay in the browser's history and be handed on. */
async function savePdf(name: string, fields: Record<string, string>) {
  try {
    const file = await whileWaiting(() => fetchFile(panelLink('pdf.php', fields)))
    downloadFile(file.name ?? name, file.content, file.content.type)
  } catch (failure) {
    logFailure(`${name} failed`, failure)
    await showFailure(failure)
  }
}

/** Saves one invoice as a PDF. */
export const saveInvoicePdf = (module: string, id: string | number) =>
  savePdf(`invoice-${id}.pdf`, { choice: 'view_invoice', module, id: String(id) })

/** Saves the list of all the account's invoices as a PDF. */
export const saveInvoiceListPdf = () => savePdf('invoices.pdf', { choice: 'view_invoices' })
