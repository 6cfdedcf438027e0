import { html } from 'hono/html'
import type { Endpoints, OpenCall } from '../provider'
import { accountOf } from '../records/account'
import { addVisit, banners, visitsOf } from '../records/affiliate'

const page = ({ context }: OpenCall, title: string, text: string) =>
  context.html(
    html`<!doctype html>
      <title>${title}</title>
      <h1>${title}</h1>
      <p>${text}</p>
      <p>This page stands in for the provider's public web site.</p>`,
  )

const sessionsOf = ({ provider }: OpenCall, id: string | undefined) =>
  [...provider.sessions.values()].filter(({ customer }) => String(customer.account_id) === id)

/** Adds a visit to the affiliate's statistics, and shows the parameters of the affiliate link. */
function welcome(call: OpenCall, id: string | undefined) {
  const { req } = call.context
  for (const session of sessionsOf(call, id)) {
    addVisit(visitsOf(session), req.url, req.header('Referer') ?? '')
  }
  const { sid = 'none', url = 'the home page' } = call.query
  return page(call, 'Welcome', `Referred by: ${id}. Keyword: ${sid}. On the way to: ${url}.`)
}

function banner(image: string | undefined) {
  const size = banners.find(candidate => candidate.image === image)
  if (!size) return undefined
  const [width, height] = [Number(size.width), Number(size.height)]
  const letters = Math.min(width / 6, height / 2)
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
<rect width="100%" height="100%" fill="#1d2438"/><rect width="100%" height="6" fill="#4361ee"/>
<text x="50%" y="50%" dy=".35em" text-anchor="middle" font-family="sans-serif" font-weight="700" font-size="${letters}" fill="#fff">Halvex</text></svg>`
  return new Response(picture, { headers: { 'Content-Type': 'image/svg+xml' } })
}

/** The pages of the provider's public web site to which the affiliate programme links. */
export const open = {
  'GET /provider/site/logos/:image': ({ params }) => banner(params.image),
  'GET /provider/site/r/:id': call => welcome(call, call.params.id),
  'GET /provider/site/dock/:file': call => {
    const session = sessionsOf(call, /^vps-(\d+)\.html$/.exec(call.params.file ?? '')?.[1]).at(-1)
    if (!session) return undefined
    const { affiliate_dock_title, affiliate_dock_description, referrer_coupon } = accountOf(session).data
    return page(call, affiliate_dock_title, `${affiliate_dock_description} Coupon: ${referrer_coupon}`)
  },
  'GET /provider/site/:page': call =>
    call.query.id ? welcome(call, call.query.id) : page(call, 'Halvex', call.params.page ?? ''),
} satisfies Endpoints<OpenCall>
