import { maybe, must, oneOf, type Read } from '@/core/api/readAs'

export const affiliateStatuses = ['default', 'pending', 'failed', 'locked', 'rejected', 'paid'] as const

export type AffiliateStatus = (typeof affiliateStatuses)[number]

/** A new client whom the customer has referred. Dates are empty until their day has come. */
export const signup = {
  id: '',
  /** The tracking keyword of the link that he came by. */
  sid: '',
  service: '',
  signupDate: '',
  activationDate: '',
  daysActive: '',
  status: must(oneOf(...affiliateStatuses)),
  paidAmount: maybe(0),
  paidDate: '',
  /** Why the sale isn't paid. */
  reason: '',
}
export type Signup = Read<typeof signup>

/** What was earned; no number where the amount of a paid signup isn't known. */
export const sumOfPaid = (signups: Signup[]) =>
  signups
    .filter(({ status }) => status === 'paid')
    .reduce((sum, { paidAmount }) => sum + (paidAmount ?? NaN), 0)
