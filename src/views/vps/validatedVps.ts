import type { OrderResult } from '@/core/services/order/useOrderFlow'
import type { VpsOrder } from './vpsOffer'

/** The provider writes numbers as such or as texts. */
type Amount = number | string

/** What the provider makes of an order: its fields in the provider's words, and the provider's own figures. */
export interface ValidatedVps extends OrderResult {
  controlpanel?: string
  coupon?: string
  coupon_code?: string
  custid?: Amount
  hostname?: string
  location?: Amount
  monthly_service_cost: Amount
  original_cost: Amount
  original_slice_cost?: Amount
  os?: string
  period?: Amount
  platform?: string
  repeat_service_cost?: Amount
  repeat_slice_cost?: Amount
  rootpass?: string
  /** Absent where the provider refuses. */
  service_cost?: Amount
  service_type?: Amount
  slice_cost: Amount
  slices?: Amount
  version?: string
}

/** The order with what the provider has normalised; what it does not answer stays. */
export const takeOver = (order: VpsOrder, result: ValidatedVps): VpsOrder => ({
  serviceType: Number(result.service_type ?? order.serviceType),
  slices: Number(result.slices ?? order.slices),
  vpsPlatform: result.platform ?? order.vpsPlatform,
  location: Number(result.location ?? order.location),
  osVersion: result.version ?? order.osVersion,
  osDistro: result.os ?? order.osDistro,
  hostname: result.hostname ?? order.hostname,
  // `coupon` may be the provider's own number of it.
  coupon: result.coupon_code ?? result.coupon ?? order.coupon,
  rootpass: result.rootpass ?? order.rootpass,
  curSsd: order.curSsd,
  curControl: result.controlpanel ?? order.curControl,
  period: Number(result.period ?? order.period),
})
