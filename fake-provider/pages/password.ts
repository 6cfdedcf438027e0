import { html } from 'hono/html'
import type { Endpoints, OpenCall } from '../provider'

const fragment = (markup: unknown) =>
  new Response(String(markup), { headers: { 'Content-Type': 'text/html; charset=UTF-8' } })

/** The password-reset page answers a fragment of markup; an unknown address looks like a known one. */
export const open = {
  'POST /password.php': async ({ body }) =>
    fragment(
      await html`<div class="alert alert-success" role="alert">
        We have sent instructions to <strong>${String(body.email)}</strong>.
      </div>`,
    ),
} satisfies Endpoints<OpenCall>
