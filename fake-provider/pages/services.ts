import { modules } from '../modules'
import { coupons } from '../orders'
import { refuse, type Endpoints, type OpenCall } from '../provider'
import { checkLink, findService } from '../services'

const couponImage = (isValid: boolean) => {
  const [colour, mark] = isValid ? ['#2b8a3e', 'M9 17l5 5 10-11'] : ['#c92a2a', 'M10 10l12 12M22 10L10 22']
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32"><circle cx="16" cy="16" r="15" fill="${colour}"/>
<path d="${mark}" fill="none" stroke="#fff" stroke-width="3"/></svg>`
}

/**
 * Returns the service that a request to the panel is about. Ignores the panel's cookie, which unit tests don't have:
 * the latest session that has this service counts.
 */
export function panelService({ provider, params }: OpenCall, path = params.path) {
  const services = modules.find(module => module.path === path)
  const sessions = [...provider.sessions.values()].reverse()
  const service = services && sessions.map(session => findService(services, session, params.id)).find(Boolean)
  return service ? { services, service } : refuse('There is no such service.', { status: 404 })
}

/** Answers as if an e-mail about a service had been sent. The portal has pages at the same addresses. */
const sendMail = (link: string) => (call: OpenCall) => {
  const { services, service } = panelService(call)
  checkLink(services, service, link)
  return { sent: true }
}

export const open = {
  'GET /validate_coupon.php': ({ query }) =>
    new Response(couponImage(Boolean(coupons[query.coupon ?? ''])), {
      headers: { 'Content-Type': 'image/svg+xml' },
    }),
  'GET /ajax/coupon_info.php': ({ query }) => coupons[query.coupon ?? ''] ?? {},
  'GET /:path/:id/welcome_email': sendMail('welcome_email'),
  'GET /:path/:id/reset_password': sendMail('reset_password'),
} satisfies Endpoints<OpenCall>
