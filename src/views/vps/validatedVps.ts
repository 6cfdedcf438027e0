import { anything, maybe, type Read } from '@/core/api/readAs'
import { couponCode } from '@/core/services/order/couponCode'
import type { VpsOrder } from './vpsOffer'
import type { PriceSummary } from './vpsPrice'

/** The response to a validated order: its fields under the provider's names, and the provider's prices. */
export const validatedVps = {
  service_type: anything,
  slices: anything,
  platform: anything,
  location: anything,
  version: anything,
  os: anything,
  hostname: anything,
  coupon: couponCode,
  coupon_code: couponCode,
  rootpass: anything,
  controlpanel: anything,
  period: anything,
  slice_cost: maybe(0),
  service_cost: maybe(0),
  monthly_service_cost: maybe(0),
  original_cost: maybe(0),
}
export type ValidatedVps = Read<typeof validatedVps>

/** Returns the provider's prices. The form's own calculation replaces a missing total or monthly cost. */
export const figuresOf = (
  { slice_cost, original_cost, service_cost, monthly_service_cost }: ValidatedVps,
  { serviceCost, renewalCost }: PriceSummary,
) => ({
  slice_cost,
  original_cost,
  service_cost: service_cost ?? serviceCost,
  monthly_service_cost: monthly_service_cost ?? renewalCost,
})
export type VpsFigures = ReturnType<typeof figuresOf>

/** An order as confirmed by the provider. It is placed with exactly these values, even those unknown to the form. */
export type ConfirmedOrder = Record<keyof VpsOrder, unknown>

/** Treats an empty value or 0 as missing, so that it doesn't replace the customer's choice. */
const said = (value: unknown) => (Number(value) === 0 ? undefined : value)

/** Returns the order with the values that the provider has normalised. Missing values stay unchanged. */
export const takeOver = (order: VpsOrder, result: Partial<ValidatedVps>): ConfirmedOrder => ({
  serviceType: said(result.service_type) ?? order.serviceType,
  slices: said(result.slices) ?? order.slices,
  vpsPlatform: said(result.platform) ?? order.vpsPlatform,
  location: said(result.location) ?? order.location,
  osVersion: said(result.version) ?? order.osVersion,
  osDistro: said(result.os) ?? order.osDistro,
  hostname: said(result.hostname) ?? order.hostname,
  // `coupon` may be the provider's internal id of the coupon.
  coupon: result.coupon_code ?? result.coupon ?? order.coupon,
  // The response may contain a masked password, and the customer doesn't see it again. Keep the one they typed.
  rootpass: order.rootpass || result.rootpass,
  curSsd: order.curSsd,
  curControl: result.controlpanel ?? order.curControl,
  period: said(result.period) ?? order.period,
})

/** Like `takeOver`, but for a refused order: empty values don't clear the coupon or the control panel either. */
export const takeBack = (order: VpsOrder, fields: Partial<ValidatedVps>): ConfirmedOrder => ({
  ...takeOver(order, fields),
  coupon: fields.coupon_code || order.coupon,
  curControl: said(fields.controlpanel) ?? order.curControl,
})
