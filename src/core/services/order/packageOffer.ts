import type { ServiceType } from '../serviceDetails'
import type { OrderResult } from './useOrderFlow'

/** What a module offers whose order is a package and a coupon. */
export interface PackageOffer {
  currencySymbol: string
  serviceTypes: Pick<ServiceType, 'services_id' | 'services_name' | 'services_cost'>[]
}

/** The provider's figures of a validated order; modules name them differently. */
export interface ValidatedPackage extends OrderResult {
  serviceType?: number | string
  coupon?: string
  packageCost?: number | string
  totalCost?: number | string
  /** What every further invoice will cost. */
  repeatServiceCost?: number | string
}
