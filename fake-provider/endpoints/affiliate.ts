import { affiliateStatuses, sumOfPaid } from '@/views/affiliate/signup'
import { coupons } from '../orders'
import { refuse, textOf, type Call, type Endpoints } from '../provider'
import { accountOf } from '../records/account'
import { banners, salesOf, signupsOf, trafficOf, visitsOf } from '../records/affiliate'
import { asCsv, asPdf, asXls, asXlsx, type Sheet } from '../sheets'

const formats: Record<string, ((sheet: Sheet) => Response) | undefined> = {
  xlsx: asXlsx,
  xls: asXls,
  csv: asCsv,
  pdf: asPdf,
}

function download({ session, query }: Call) {
  const { st = '', ex = '' } = query
  const write = formats[ex] ?? refuse('There is no such format.')
  const signups = signupsOf(session).filter(({ status }) => st === 'all' || status === st)
  const columns = ['id', 'sid', 'service', 'signupDate', 'status', 'paidAmount', 'paidDate'] as const
  const rows = signups.map(signup => columns.map(column => signup[column] ?? ''))
  const response = write([[...columns], ...rows])
  const today = new Date().toISOString().slice(0, 10)
  response.headers.set('Content-Disposition', `attachment; filename="affiliates-${st}-${today}.${ex}"`)
  return response
}

/** Returns a report in HTML. It contains visitors' keywords without escaping them, so the portal must sanitize it. */
function richReport({ session }: Call) {
  const signups = signupsOf(session)
  const countBy = (keep: (signup: (typeof signups)[number]) => boolean) => signups.filter(keep).length
  const row = (label: string, count: number) => `<tr><td>${label}</td><td>${count}</td></tr>`
  const statuses = affiliateStatuses.map(name =>
    row(
      name,
      countBy(({ status }) => status === name),
    ),
  )
  const sources = [...new Set(signups.map(({ sid }) => sid))].map(name =>
    row(
      name || '<em>none</em>',
      countBy(({ sid }) => sid === name),
    ),
  )
  const table = (heading: string, rows: string[]) =>
    `<h3>${heading}</h3><table class="table"><tr><th>${heading}</th><th>Signups</th></tr>${rows.join('')}</table>`
  const total = `<p>${signups.length} signups, <strong>$${sumOfPaid(signups).toFixed(2)}</strong> paid.</p>`
  return { text: `${total}${table('Status', statuses)}${table('Keyword', sources)}` }
}

export default {
  'GET /affiliate/signups': ({ session }) => signupsOf(session),
  'GET /affiliate/download': download,
  'GET /affiliate/rich_report': richReport,
  'GET /affiliate/web_traffic': ({ session }) => visitsOf(session),
  'GET /affiliate/sales_graph': ({ session, query }) => salesOf(signupsOf(session), Number(query.days)),
  'GET /affiliate/traffic_graph': ({ session, query }) =>
    session.customer.isEmpty ? [] : trafficOf(Number(query.days)),
  'GET /affiliate/banners': () => banners,

  'POST /affiliate/dock_setup': ({ session, body }) => {
    const coupon = textOf(body.coupon).trim()
    if (coupon in coupons) refuse(`The coupon name ${coupon} is taken.`, { as: 'text' })
    Object.assign(accountOf(session).data, {
      referrer_coupon: coupon,
      affiliate_dock_title: textOf(body.title),
      affiliate_dock_description: textOf(body.description),
    })
    return { text: ', your landing page is updated.' }
  },
  'POST /affiliate/payment_setup': ({ session, body }) => {
    const { affiliate_payment_method, affiliate_paypal } = body
    if (affiliate_payment_method === 'paypal' && !textOf(affiliate_paypal).includes('@')) {
      refuse('Please enter the e-mail address of your PayPal account.', { as: 'text', status: 200 })
    }
    Object.assign(accountOf(session).data, { affiliate_payment_method, affiliate_paypal })
    return { text: ', your payment method is saved.' }
  },
} satisfies Endpoints
