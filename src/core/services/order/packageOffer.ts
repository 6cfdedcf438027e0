import { maybe, must, type Read } from '@/core/api/readAs'
import { couponCode } from './couponCode'

/** The offer of a module whose orders consist of a package and a coupon. */
export const packageOffer = {
  currencySymbol: '',
  serviceTypes: must([{ services_id: must(0), services_name: '', services_cost: maybe(0) }]),
}
export type PackageOffer = Read<typeof packageOffer>

/** The provider's response to a validated order. Any of the prices may be missing. */
export const validatedPackage = {
  serviceType: maybe(0),
  coupon: couponCode,
  packageCost: maybe(0),
  totalCost: maybe(0),
  /** The price of every further invoice. */
  repeatServiceCost: maybe(0),
}
export type ValidatedPackage = Read<typeof validatedPackage>
