import { html } from 'hono/html'
import type { Endpoints, OpenCall } from '../provider'

const fragment = (markup: unknown) =>
  new Response(String(markup), { headers: { 'Content-Type': 'text/html; charset=UTF-8' } })

/** The password reset returns an HTML fragment, which is the same for known and unknown e-mail addresses. */
export const open = {
  'POST /password.php': async ({ body }) =>
    fragment(
      await html`<div class="alert alert-success" role="alert">
        We have sent instructions to <strong>${String(body.email)}</strong>.
      </div>`,
    ),
} satisfies Endpoints<OpenCall>
