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
  /** What the chosen control panel costs a month, if that is known. */
  panelCost?: number
}

export const priceList = {
  currencySymbol: '',
  /** What a slice costs a month, by what runs on it. */
  prices: must(tableOf(must(0))),
  /** What location 3 multiplies a slice's price by. */
  locationSurcharge: maybe(1),
}
export type PriceList = Read<typeof priceList>

export interface PriceSummary {
  /** The platform's own price of a slice, before surcharge and coupon. */
  platformPrice: number
  perSlice: string
  /** A coupon gives another price of its own. */
  isStruck: boolean
  couponLabel: string
  couponText: string
  discountText: string
  /** The first period's cost, without the control panel. */
  serviceCost: number
  /** A month's cost from then on. */
  renewalCost: number
  total: number
}

/** The price of a slice, if it is known. A platform that is unknown altogether keeps the price of the one before. */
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

/** A coupon of this amount halves the first slice on two platforms. */
const halfPriceMarker = 0.01

/** What a coupon makes of a slice's price: for the first slice, for the others and for the renewal. */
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

/** What a longer billing period takes off, if it does. */
export const discountOf = (period: number) => periodDiscounts.find(({ months }) => period >= months)

/** 10 or 6.5, and not the 7.700000000000001 that a surcharge makes of 7. */
const plain = (price: number) => String(Number(price.toFixed(6)))

/** The price of an order as it stands; nothing where the provider names none for a part of it. */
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
