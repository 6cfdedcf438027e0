import { anything, maybe, type Read } from '@/core/api/readAs'
import { couponCode } from '@/core/services/order/couponCode'
import type { VpsOrder } from './vpsOffer'
import type { PriceSummary } from './vpsPrice'

/** What the provider makes of an order: its fields in the provider's words, and the provider's own figures. */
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

/** What the order costs; a figure that the provider does not answer is the form's own. */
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

/** An order as the provider has confirmed it. It is placed as it came, whatever the form would make of it. */
export type ConfirmedOrder = Record<keyof VpsOrder, unknown>

/** Empty or 0 says nothing of what was chosen. */
const said = (value: unknown) => (Number(value) === 0 ? undefined : value)

/** The order with what the provider has normalised; what it does not answer stays. */
export const takeOver = (order: VpsOrder, result: Partial<ValidatedVps>): ConfirmedOrder => ({
  serviceType: said(result.service_type) ?? order.serviceType,
  slices: said(result.slices) ?? order.slices,
  vpsPlatform: said(result.platform) ?? order.vpsPlatform,
  location: said(result.location) ?? order.location,
  osVersion: said(result.version) ?? order.osVersion,
  osDistro: said(result.os) ?? order.osDistro,
  hostname: said(result.hostname) ?? order.hostname,
  // `coupon` may be the provider's own number of it.
  coupon: result.coupon_code ?? result.coupon ?? order.coupon,
  // Nobody sees it again, and some answer it masked: the one that was typed opens the server.
  rootpass: order.rootpass || result.rootpass,
  curSsd: order.curSsd,
  curControl: result.controlpanel ?? order.curControl,
  period: said(result.period) ?? order.period,
})

/** The same of an order that was refused: it takes nothing away that the customer has typed or chosen. */
export const takeBack = (order: VpsOrder, fields: Partial<ValidatedVps>): ConfirmedOrder => ({
  ...takeOver(order, fields),
  coupon: fields.coupon_code || order.coupon,
  curControl: said(fields.controlpanel) ?? order.curControl,
})
