import { panelAddress } from '@/core/api/addresses'
import { useAuthStore } from '@/core/stores/authStore'

/** A panel page that the browser opens by itself takes the session in its address. */
const withSession = (fields: Record<string, string>) =>
  new URLSearchParams({
    ...fields,
    use_variable_sessionid: 'true',
    sessionid: useAuthStore().sessionId ?? '',
  }).toString()

/** The PDF of one invoice. */
export const invoicePdf = (module: string, id: string | number) =>
  `${panelAddress('pdf.php')}?${withSession({ choice: 'view_invoice', module, id: String(id) })}`

/** The PDF of all the account's invoices. */
export const invoiceListPdf = () => `${panelAddress('pdf.php')}?${withSession({ choice: 'view_invoices' })}`
