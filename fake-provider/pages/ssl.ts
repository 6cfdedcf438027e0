import { getCookie } from 'hono/cookie'
import { html } from 'hono/html'
import { takeOrder } from '../orders'
import { textOf, type Endpoints, type OpenCall } from '../provider'
import { certificate, services } from '../records/ssl'

/** The panel's order form for certificates. The portal's search opens it, and it returns to the portal's cart. */
export const open = {
  'POST /ssl_order': ({ context, body }) => {
    const hostname = textOf(body.hostname)
    return context.html(
      html`<!doctype html>
        <title>Order a certificate</title>
        <h1>${hostname ? `A certificate for ${hostname}` : 'Please name a host'}</h1>
        <form method="post" action="/provider/ssl">
          <input type="hidden" name="hostname" value="${hostname}" />
          <button>Order for $29.00</button> <a href="/ssl">Back to the portal</a>
        </form>`,
    )
  },
  'POST /provider/ssl': call => {
    const session = call.provider.sessions.get(getCookie(call.context, 'panel') ?? '')
    if (!session) return call.context.redirect('/login', 303)
    const [invoice] = takeOrder({ ...call, session }, services, {
      service: id => certificate({ ssl_id: id, ssl_order_id: id, ssl_hostname: textOf(call.body.hostname) }),
      amount: 29,
      description: 'Domain certificate',
    })
    return call.context.redirect(`/cart/${invoice}`, 303)
  },
} satisfies Endpoints<OpenCall>
