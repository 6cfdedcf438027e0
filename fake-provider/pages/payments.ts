import { html } from 'hono/html'
import { pdf } from '../pdf'
import { refuse, textOf, type Endpoints, type OpenCall, type Provider } from '../provider'
import { ledgerOf, payInvoices, sessionOfInvoices } from '../records/billing'

/** The invoices that each PayPal order pays, by the order's id. */
const orders = new Map<string, string>()

function payFor(provider: Provider, invoices: string, type: number) {
  const labels = invoices.split(',')
  const session = sessionOfInvoices(provider, labels) ?? refuse('These invoices are paid already.')
  payInvoices(session, labels, type)
}

function payPal({ provider, query, body }: OpenCall) {
  if (query.call === 'create') {
    const id = `ORDER-${provider.nextId()}`
    orders.set(id, textOf(body.custom))
    return { id }
  }
  if (query.order?.endsWith('-declined')) {
    return {
      details: [{ issue: 'INSTRUMENT_DECLINED', description: 'The card was declined.' }],
      debug_id: 'x2',
    }
  }
  const custom_id = orders.get(query.order ?? '')
  if (!custom_id)
    return { details: [{ issue: 'NOT_FOUND', description: 'There is no such order.' }], debug_id: 'x1' }
  payFor(provider, custom_id, 1)
  const capture = { status: 'COMPLETED', id: `PAY-${provider.nextId()}`, custom_id }
  return { purchase_units: [{ payments: { captures: [capture] } }] }
}

/** A payment provider's page. The portal opens it with a form or a redirect, and it returns the customer to `back`. */
const payPage = (context: OpenCall['context'], back: string, invoices: string) =>
  context.html(
    html`<!doctype html>
      <title>Payment provider</title>
      <h1>Payment provider</h1>
      <p>Invoices ${invoices}</p>
      <form method="post" action="/provider/paid">
        <input type="hidden" name="back" value="${back}" />
        <input type="hidden" name="invoices" value="${invoices}" />
        <button>Pay</button>
      </form>`,
  )

export const open = {
  'POST /payments/paypal_sdk.php': payPal,
  'GET /provider/pay': ({ context, query }) => payPage(context, query.back ?? '', query.invoices ?? ''),
  'POST /provider/pay': ({ context, body }) => payPage(context, textOf(body.back), textOf(body.invoices)),
  'POST /provider/paid': ({ provider, body, context }) => {
    payFor(provider, textOf(body.invoices), 16)
    return context.redirect(textOf(body.back), 303)
  },
  'GET /pdf.php': ({ provider, query }) => {
    const session = provider.sessions.get(query.sessionid ?? '') ?? refuse('Please sign in.', { status: 401 })
    if (query.choice === 'view_invoices') return pdf(`${ledgerOf(session).invoices.length} invoices`)
    const one = ledgerOf(session).invoices.find(({ id }) => String(id) === query.id)
    return one ? pdf(`Invoice ${one.id}: ${one.description}, $${one.amount.toFixed(2)}`) : undefined
  },
} satisfies Endpoints<OpenCall>
