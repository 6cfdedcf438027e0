import { panelLink } from '../panelLink'

/** The PDF of one invoice. */
export const invoicePdf = (module: string, id: string | number) =>
  panelLink('pdf.php', { choice: 'view_invoice', module, id: String(id) })

/** The PDF of all the account's invoices. */
export const invoiceListPdf = () => panelLink('pdf.php', { choice: 'view_invoices' })
