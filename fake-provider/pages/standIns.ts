import { getCookie, setCookie } from 'hono/cookie'
import { html } from 'hono/html'
import { behaviours } from '../behaviour'
import type { Endpoints, OpenCall } from '../provider'

const scripts = import.meta.glob<string>('../scripts/*.js', { eager: true, query: '?raw', import: 'default' })

const script = (name: string) => () =>
  new Response(scripts[`../scripts/${name}.js`], {
    headers: { 'Content-Type': 'text/javascript; charset=UTF-8' },
  })

const avatar = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><rect width="64" height="64" fill="#91a7ff"/>
<circle cx="32" cy="25" r="11" fill="#fff"/><path d="M10 60c2-16 12-20 22-20s20 4 22 20z" fill="#fff"/></svg>`

/** The stand-ins for third-party scripts, and the page for changing the provider's behaviour. */
export const open = {
  'GET /provider/turnstile.js': script('turnstile'),
  'GET /provider/recaptcha.js': script('recaptcha'),
  'GET /provider/replay.js': script('replay'),
  'GET /provider/oauth.js': script('oauth'),
  'GET /provider/paypal.js': script('paypal'),
  'GET /provider/chat/:property/default': script('chat'),
  'GET /provider/backup.txt': () => new Response('A backup of the fake provider.'),
  'GET /provider/avatar.svg': () => new Response(avatar, { headers: { 'Content-Type': 'image/svg+xml' } }),

  'GET /provider': ({ context, provider }) =>
    context.html(
      html`<!doctype html>
        <title>Fake provider</title>
        <style>
          body {
            font: 1rem/1.5 system-ui;
            max-width: 45rem;
            margin: 3rem auto;
            padding: 0 1rem;
          }
          button {
            margin: 0 0.5rem 0.5rem 0;
            padding: 0.5rem 1rem;
          }
        </style>
        <h1>Fake provider</h1>
        <p>It answers this browser: <strong>${getCookie(context, 'provider') ?? 'normal'}</strong></p>
        <form method="post" action="/provider">
          <label>Only addresses that hold <input name="part" placeholder="/vps" /></label>
          <p>
            ${Object.keys(behaviours).map(name => html`<button name="behaviour" value="${name}">${name}</button>`)}
          </p>
        </form>
        <h2>Sample sign-ins</h2>
        <ul>
          ${provider.customers.map(({ login, password, shows }) => html`<li>${login} / ${password}: ${shows}</li>`)}
        </ul>
        <p><a href="/">To the portal</a></p>`,
    ),
  'POST /provider': ({ context, body }) => {
    setCookie(context, 'provider', [body.behaviour, body.part].filter(Boolean).join(' '), { path: '/' })
    return context.redirect('/provider', 303)
  },
} satisfies Endpoints<OpenCall>
