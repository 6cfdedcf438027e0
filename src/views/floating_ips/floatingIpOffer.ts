import type { ServiceType } from '@/core/services/serviceDetails'

/** What the order form needs to know. */
export interface FloatingIpOffer {
  currencySymbol: string
  serviceTypes: Pick<ServiceType, 'services_id' | 'services_name' | 'services_cost'>[]
}

/** The provider's figures of a validated order. */
export interface FloatingIpPrice {
  serviceType?: number
  coupon?: string
  packageCost?: string
  totalCost?: string
}
