import type { Endpoints, OpenCall } from '../provider'

interface Coupon {
  applies?: number
  onetime?: number
  type?: number
  amount?: number
}

/** By code; the type is 1 for percent off, 2 for an amount off, 3 for a price of its own. */
export const coupons: Record<string, Coupon | undefined> = {
  TENOFF: { applies: 1, onetime: 0, type: 1, amount: 10 },
  WELCOME: { applies: 1, onetime: 1, type: 2, amount: 2 },
  DOLLAR: { applies: 1, onetime: 1, type: 3, amount: 1 },
}

const couponImage = (isValid: boolean) => {
  const [colour, mark] = isValid ? ['#2b8a3e', 'M9 17l5 5 10-11'] : ['#c92a2a', 'M10 10l12 12M22 10L10 22']
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32"><circle cx="16" cy="16" r="15" fill="${colour}"/>
<path d="${mark}" fill="none" stroke="#fff" stroke-width="3"/></svg>`
}

/** The panel's mails of a service; the portal's own pages have the same addresses. */
const sendMail = () => Response.json({ sent: true })

export const open = {
  'GET /validate_coupon.php': ({ query }) =>
    new Response(couponImage(Boolean(coupons[query.coupon ?? ''])), {
      headers: { 'Content-Type': 'image/svg+xml' },
    }),
  'GET /ajax/coupon_info.php': ({ query }) => coupons[query.coupon ?? ''] ?? {},
  'GET /:path/:id/welcome_email': sendMail,
  'GET /:path/:id/reset_password': sendMail,
} satisfies Endpoints<OpenCall>
