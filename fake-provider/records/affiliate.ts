import type { AffiliateBanner } from '@/views/affiliate/affiliateLink'
import { affiliateStatuses, type AffiliateStatus, type Signup } from '@/views/affiliate/signup'
import type { AffiliateTrafficRecord } from '@/views/affiliate/trafficRecord'
import { recordsOf } from '../provider'

const day = 24 * 60 * 60 * 1000

const daysAgo = (days: number) => new Date(Date.now() - days * day)
const dateOf = (date: Date) => date.toISOString().slice(0, 10)

/** Anyone can put markup like this into an affiliate link or a referrer. The portal must not execute it. */
export const hostileText = '<img src=x onerror="document.title=\'attacked\'">'

const keywords = ['Home Page', 'Mailing-List', '', 'blog']
const services = ['VPS, 2 slices', 'Web Hosting', 'VPS, 4 slices', 'Mail']
const reasons = {
  failed: 'The client canceled before the sale was due.',
  rejected: 'The details match those of another account.',
  locked: 'The account was locked for unpaid invoices.',
}

/** Returns when pending sales are paid: on the 4th of the next month. */
function paydayAfter(date: Date) {
  return new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + 1, 4))
}

/** Creates a signup. Its sale becomes pending after 90 days, and most pending sales are paid on the next payday. */
function signup(position: number, age: number): Signup {
  const payday = paydayAfter(daysAgo(age - 90))
  const outcomes: AffiliateStatus[] = ['paid', 'paid', 'failed', 'paid', 'rejected', 'paid', 'locked']
  const outcome = payday.getTime() > Date.now() ? 'pending' : (outcomes[position % outcomes.length] ?? 'paid')
  const status = age < 90 ? 'default' : outcome
  const isPaid = status === 'paid'
  return {
    id: String(90_000 - position),
    sid: position === 4 ? hostileText : (keywords[position % keywords.length] ?? ''),
    service: services[position % services.length] ?? '',
    signupDate: dateOf(daysAgo(age)),
    activationDate: age > 1 ? dateOf(daysAgo(age - 1)) : '',
    daysActive: String(Math.max(age - 1, 0)),
    status,
    // For a pending sale, this is the amount due.
    paidAmount: isPaid || status === 'pending' ? 100 : 0,
    paidDate: isPaid ? dateOf(payday) : '',
    reason: status in reasons ? reasons[status as keyof typeof reasons] : '',
  }
}

export const signupsOf = recordsOf(({ customer }): Signup[] => {
  if (customer.isEmpty) return []
  return customer.hasThousands
    ? Array.from({ length: 4000 }, (_, position) => signup(position, Math.floor(position / 4)))
    : Array.from({ length: 56 }, (_, position) => signup(position, position * 6 + (position % 4)))
})

const visit = (minutesAgo: number, changes: Partial<AffiliateTrafficRecord>): AffiliateTrafficRecord => ({
  traffic_timestamp: new Date(Date.now() - minutesAgo * 60_000).toISOString().slice(0, 19).replace('T', ' '),
  traffic_ip: `198.51.100.${(minutesAgo % 250) + 1}`,
  traffic_url: 'https://www.halvex.example/vps',
  traffic_referer: '',
  ...changes,
})

/** The latest visits through the customer's affiliate links. */
export const visitsOf = recordsOf(({ customer }) =>
  customer.isEmpty
    ? []
    : [
        visit(12, { traffic_referer: 'https://kim-sample.example/hosting-compared?page=2' }),
        visit(47, { traffic_url: 'https://www.halvex.example/webhosting' }),
        visit(95, { traffic_referer: 'HTTPS://NEWS.EXAMPLE/best-hosts' }),
        visit(130, { traffic_url: 'javascript:document.title="attacked"', traffic_referer: hostileText }),
        visit(260, { traffic_url: '', traffic_referer: 'android-app://com.example.mail/' }),
        visit(300, { traffic_url: '' }),
        visit(610, {
          traffic_url: 'https://www.halvex.example/',
          traffic_referer: 'https://forum.example/t/8841',
        }),
      ],
)

export const addVisit = (visits: AffiliateTrafficRecord[], traffic_url: string, traffic_referer: string) =>
  visits.unshift(visit(0, { traffic_url, traffic_referer }))

/** Splits a period into twelve parts. Each part ends before the date on which the next one begins. */
const partsOf = (days: number) =>
  Array.from({ length: 12 }, (_, part) => ({
    from: dateOf(daysAgo((days * (12 - part)) / 12 - 1)),
    to: dateOf(daysAgo((days * (11 - part)) / 12 - 1)),
  }))

/** Counts the signups of a period by status and date. */
export const salesOf = (signups: Signup[], days: number) =>
  Object.fromEntries(
    affiliateStatuses.map(wanted => [
      wanted,
      Object.fromEntries(
        partsOf(days).map(({ from, to }) => [
          from,
          signups.filter(({ status, signupDate: date }) => status === wanted && date >= from && date < to)
            .length,
        ]),
      ),
    ]),
  )

/** Returns the number of visits for each part of a period. They fluctuate around a rising trend. */
export const trafficOf = (days: number) =>
  Object.fromEntries(
    partsOf(days).map(({ from }, part) => [
      from,
      Math.round((days / 12) * (20 + part * 2 + 6 * Math.sin(part * 1.7))),
    ]),
  )

export const banners: AffiliateBanner[] = [
  { image: 'halvex-leaderboard.svg', width: 728, height: 90 },
  { image: 'halvex-banner.svg', width: 468, height: 60 },
  { image: 'halvex-rectangle.svg', width: 300, height: 250 },
  { image: 'halvex-square.svg', width: 250, height: 250 },
  { image: 'halvex-button.svg', width: 125, height: 125 },
  { image: 'halvex-skyscraper.svg', width: 120, height: 600 },
]
