import { maybe, must, tableOf, type Read } from '@/core/api/readAs'
import type { CouponInfo } from '@/core/services/order/useCoupon'

export interface PriceChoices {
  platform: string
  distro: string
  isSsd: boolean
  location: number
  slices: number
  /** In months. */
  period: number
  /** The monthly price of the control panel, if known. */
  panelCost?: number
}

export const priceList = {
  currencySymbol: '',
  /** The monthly price of a slice, by platform and variant. */
  prices: must(tableOf(must(0))),
  /** The factor by which location 3 multiplies the price of a slice. */
  locationSurcharge: maybe(1),
}
export type PriceList = Read<typeof priceList>

export interface PriceSummary {
  /** The price of a slice, without surcharge and coupon. */
  platformPrice: number
  perSlice: string
  /** Whether to strike out the slice price because the coupon replaces it. */
  isStruck: boolean
  couponLabel: string
  couponText: string
  discountText: string
  /** The cost of the first billing period, without the control panel. */
  serviceCost: number
  /** The cost of each month after the first, without the control panel. */
  renewalCost: number
  total: number
}

/** Returns the price of a slice, if known. An unknown platform keeps the price of the previous one. */
function platformPrice(
  { platform, distro, isSsd }: PriceChoices,
  prices: PriceList['prices'],
  lastPrice?: number,
) {
  const byPlatform: Record<string, number | undefined> = {
    openvz: isSsd ? prices.openvzSsd : prices.openvz,
    kvm: distro === 'windows' ? prices.kvmWindows : prices.kvmLinux,
    kvmstorage: prices.kvmstorage,
    xen: prices.xen,
    lxc: prices.lxc,
    vmware: prices.vmware,
    hyperv: prices.hyperv,
    virtuozzo: isSsd ? prices.virtuozzoSsd : prices.virtuozzo,
  }
  return platform in byPlatform ? byPlatform[platform] : lastPrice
}

/** A coupon with this amount takes 50% off the first slice, but only on KVM and Hyper-V. */
const halfPriceMarker = 0.01

/** Applies a coupon to the price of a slice: for the first slice, for the others and for the renewal. */
function applyCoupon(price: number, platform: string, symbol: string, coupon?: CouponInfo) {
  const none = { first: price, others: price, renewal: price, label: '', text: '', isStruck: false }
  const { amount, type, onetime } = coupon ?? {}
  if (!coupon?.applies || amount === undefined) return none

  const kinds: Record<string, { first: number; label: string; text: string } | undefined> = {
    1: { first: (price * (100 - amount)) / 100, label: 'Discount', text: `${amount}% Off` },
    2: { first: price - amount, label: 'Discount', text: `-${symbol}${amount}` },
    3: { first: amount, label: 'Price', text: `${symbol}${amount} per slice` },
  }
  const kind = kinds[type ?? 0] ?? { first: price, label: '', text: '' }
  let { first, text } = kind
  let others = price
  if (first > 0 && first < 0.01) first = 0.01
  if (amount !== halfPriceMarker) {
    others = first
  } else if (['kvm', 'hyperv'].includes(platform)) {
    first = price * 0.5
    text = '50% Off'
  }
  const isLasting = onetime === 0
  return {
    first,
    others,
    renewal: isLasting ? others : price,
    label: `Coupon ${isLasting ? '' : 'First Month '}${kind.label}`,
    text,
    isStruck: type === 3,
  }
}

const periodDiscounts = [
  { months: 36, text: '20% Off', factor: 0.8 },
  { months: 24, text: '15% Off', factor: 0.85 },
  { months: 12, text: '10% Off', factor: 0.9 },
  { months: 6, text: '5% Off', factor: 0.95 },
]

/** Returns the discount for a billing period in months, if there is one. */
export const discountOf = (period: number) => periodDiscounts.find(({ months }) => period >= months)

/** Formats a price as "10" or "6.5", without rounding errors: a surcharge of 10% turns 7 into 7.700000000000001. */
const plain = (price: number) => String(Number(price.toFixed(6)))

/** Returns the price of an order, or `undefined` if the provider has no price for a part of it. */
export function summarizePrice(
  choices: PriceChoices,
  { currencySymbol: symbol, prices, locationSurcharge }: PriceList,
  coupon?: CouponInfo,
  lastPlatformPrice?: number,
): PriceSummary | undefined {
  const { panelCost } = choices
  const ownPrice = platformPrice(choices, prices, lastPlatformPrice)
  const surcharge = choices.location === 3 ? locationSurcharge : 1
  if (ownPrice === undefined || surcharge === undefined || panelCost === undefined) return undefined
  const price = ownPrice * surcharge
  const { first, others, renewal, label, text, isStruck } = applyCoupon(
    price,
    choices.platform,
    symbol,
    coupon,
  )

  const discount = discountOf(choices.period)
  const factor = discount?.factor ?? 1
  const renewalCost = renewal * choices.slices * factor
  const firstMonth = (first + others * (choices.slices - 1)) * factor
  const serviceCost = firstMonth + Math.max(choices.period - 1, 0) * renewalCost

  return {
    platformPrice: ownPrice,
    perSlice: `${symbol}${plain(price)}`,
    isStruck,
    couponLabel: label,
    couponText: text,
    discountText: discount?.text ?? '',
    serviceCost,
    renewalCost,
    total: Math.round((serviceCost + panelCost * choices.period) * 100) / 100,
  }
}
