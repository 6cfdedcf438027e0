import { maybe, must, oneOf, type Read } from '@/core/api/readAs'

export const affiliateStatuses = ['default', 'pending', 'failed', 'locked', 'rejected', 'paid'] as const

export type AffiliateStatus = (typeof affiliateStatuses)[number]

/** A new client whom the customer has referred. Dates are empty until the event has happened. */
export const signup = {
  id: '',
  /** The tracking keyword of the link that the client followed. */
  sid: '',
  service: '',
  signupDate: '',
  activationDate: '',
  daysActive: '',
  status: must(oneOf(...affiliateStatuses)),
  paidAmount: maybe(0),
  paidDate: '',
  /** Why the provider pays no commission. */
  reason: '',
}
export type Signup = Read<typeof signup>

/** Returns the commissions paid so far, or NaN if the amount of a paid signup is unknown. */
export const sumOfPaid = (signups: Signup[]) =>
  signups
    .filter(({ status }) => status === 'paid')
    .reduce((sum, { paidAmount }) => sum + (paidAmount ?? NaN), 0)
