import { html } from 'hono/html'
import { sampleCode } from '../customers'
import { refuse, type Customer, type Endpoints, type OpenCall } from '../provider'
import { signedIn } from './session'

const customerOf = ({ provider }: OpenCall, name: string): Customer =>
  provider.customers.find(({ login }) => login.startsWith(`${name}@`)) ?? refuse('There is no such customer.')

const enter = (call: OpenCall, customer: Customer) => signedIn(call.provider.openSession(customer))

/** The possible results of the identity provider's page, by the text of their button. */
const outcomes = (call: OpenCall) => ({
  'Sign in': { type: 'oauth_success', ...enter(call, customerOf(call, 'kim')) },
  'Ask for a code': { type: 'oauth_2fa_required', account_id: 1002, oauth_token: 'token-tfa' },
  'Not linked yet': {
    type: 'oauth_link_required',
    oauth_token: 'token-link',
    email: 'kim@example.com',
    display_name: 'Kim Sample',
  },
  Fail: { type: 'oauth_error', message: 'The identity provider did not answer.' },
})

export const open = {
  'GET /oauth': call =>
    call.context.html(
      html`<!doctype html>
        <title>Identity provider</title>
        <body data-origin="${call.query.origin ?? ''}">
          <h1>${call.query.provider}</h1>
          ${Object.entries(outcomes(call)).map(
            ([name, message]) =>
              html`<p><button data-message="${JSON.stringify(message)}">${name}</button></p>`,
          )}
          <script src="/provider/oauth.js"></script>
        </body>`,
    ),
  'PATCH /oauth': call => {
    if (!call.body.oauth_token) refuse('This sign-in has expired.')
    if (call.body.code !== sampleCode) return { login: false, sessionId: 'waits for the code' }
    return { login: true, ...enter(call, customerOf(call, 'tfa')) }
  },
  'POST /oauth': call => {
    const { provider, body } = call
    if (body.create) {
      if (body.email_confirmation !== sampleCode) refuse('email_verification_required')
      return { linked: false, signup: true, ...enter(call, customerOf(call, 'new')) }
    }
    const customer = provider.customers.find(({ login }) => login === body.login)
    if (!customer || customer.password !== body.password) return refuse('The login or the password is wrong.')
    if (customer.asksFor === 'tfa') refuse('2fa_required')
    return { linked: true, ...enter(call, customer) }
  },
} satisfies Endpoints<OpenCall>
