export const affiliateStatuses = ['default', 'pending', 'failed', 'locked', 'rejected', 'paid'] as const

export type AffiliateStatus = (typeof affiliateStatuses)[number]

/** A new client whom the customer has referred. Dates are empty until their day has come. */
export interface Signup {
  id: number | string
  /** The tracking keyword of the link that he came by. */
  sid: string
  service: string
  signupDate: string
  activationDate: string
  daysActive: number | string
  status: AffiliateStatus
  paidAmount: number | string
  paidDate: string
  /** Why the sale isn't paid. */
  reason: string
}

export const sumOfPaid = (signups: Signup[]) =>
  signups
    .filter(({ status }) => status === 'paid')
    .reduce((sum, { paidAmount }) => sum + Number(paidAmount), 0)
