import type { Endpoints } from '../provider'
import { unpaidInvoicesOf } from '../records/billing'

export default {
  'GET /billing/cart': ({ session }) => ({
    invrows: Object.fromEntries(unpaidInvoicesOf(session).map(invoice => [invoice.invoices_id, invoice])),
    currencySymbol: '$',
    paymentMethodsData: {},
    modules: {},
    modules_counts: {},
    prepay: session.customer.isEmpty ? 0 : '42.50',
    payssion_min: 0,
    cc_auto: 0,
    currency_arr: ['USD', 'EUR'],
    invoice_days: 0,
    hds: [],
    serverInfo: [],
  }),
} satisfies Endpoints
