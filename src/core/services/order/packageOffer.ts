import { maybe, must, type Read } from '@/core/api/readAs'
import { couponCode } from './couponCode'

/** What a module offers whose order is a package and a coupon. */
export const packageOffer = {
  currencySymbol: '',
  serviceTypes: must([{ services_id: must(0), services_name: '', services_cost: maybe(0) }]),
}
export type PackageOffer = Read<typeof packageOffer>

/** The provider's figures of a validated order; modules name them differently. */
export const validatedPackage = {
  serviceType: maybe(0),
  coupon: couponCode,
  packageCost: maybe(0),
  totalCost: maybe(0),
  /** What every further invoice will cost. */
  repeatServiceCost: maybe(0),
}
export type ValidatedPackage = Read<typeof validatedPackage>
