import { describe, expect, it } from 'vitest'
import { readAs } from '@/core/api/readAs'
import { couponInfo } from '@/core/services/order/useCoupon'
import { summarizePrice, type PriceChoices, type PriceSummary } from './vpsPrice'

const priceList = {
  currencySymbol: '$',
  locationSurcharge: 1.1,
  prices: {
    openvzSsd: 8,
    openvz: 6,
    kvmWindows: 14,
    kvmLinux: 10,
    kvmstorage: 5,
    xen: 10,
    lxc: 4,
    vmware: 20,
    hyperv: 12,
    virtuozzoSsd: 9,
    virtuozzo: 7,
  },
}
const sum = (choices: Partial<PriceChoices>, coupon?: object, last?: number) =>
  summarizePrice(
    {
      platform: 'kvm',
      distro: 'ubuntu',
      isSsd: false,
      location: 1,
      slices: 1,
      period: 1,
      panelCost: 0,
      ...choices,
    },
    priceList,
    readAs(couponInfo, coupon),
    last,
  )

type Case = [string, Partial<PriceChoices>, object | undefined, Partial<PriceSummary>]

describe('VPS price', () => {
  it.each<Case>([
    ['one slice', {}, undefined, { perSlice: '$10', total: 10, discountText: '' }],
    [
      'a year',
      { slices: 2, period: 12 },
      undefined,
      { renewalCost: 18, total: 216, discountText: '10% Off' },
    ],
    ['three years', { slices: 4, period: 36 }, undefined, { renewalCost: 32, total: 1152 }],
    ['a control panel', { slices: 2, period: 6, panelCost: 15 }, undefined, { serviceCost: 114, total: 204 }],
    ['Windows', { distro: 'windows' }, undefined, { total: 14 }],
    [
      'a surcharge with a rounding error',
      { platform: 'virtuozzo', location: 3 },
      undefined,
      { perSlice: '$7.7', total: 7.7 },
    ],
    ['a location with a surcharge', { location: 3 }, undefined, { perSlice: '$11', total: 11 }],
    [
      'a lasting coupon',
      { slices: 2 },
      { applies: 1, type: 1, amount: 20, onetime: 0 },
      { total: 16, renewalCost: 16, couponLabel: 'Coupon Discount', couponText: '20% Off' },
    ],
    [
      'a coupon for the first month',
      { slices: 2 },
      { applies: 1, type: 1, amount: 20, onetime: 1 },
      { total: 16, renewalCost: 20, couponLabel: 'Coupon First Month Discount' },
    ],
    [
      'a coupon with a fixed price',
      { slices: 3 },
      { applies: 1, type: '3', amount: '1', onetime: '1' },
      {
        total: 3,
        renewalCost: 30,
        couponLabel: 'Coupon First Month Price',
        couponText: '$1 per slice',
        isStruck: true,
      },
    ],
    [
      'the half-price coupon',
      { slices: 2 },
      { applies: 1, type: 1, amount: 0.01, onetime: 0 },
      { total: 15, renewalCost: 20, couponText: '50% Off' },
    ],
    [
      'the half-price coupon on another platform',
      { platform: 'xen', slices: 2 },
      { applies: 1, type: 1, amount: 0.01 },
      { total: 20 },
    ],
    [
      'a coupon worth more than the price',
      {},
      { applies: 1, type: 2, amount: 12, onetime: 0 },
      { total: -2, couponText: '-$12' },
    ],
    ['a coupon that does not apply', {}, { type: 1, amount: 50 }, { total: 10, couponLabel: '' }],
  ])('for %s', (_, choices, coupon, expected) => expect(sum(choices, coupon)).toMatchObject(expected))

  it('keeps the last slice price, without surcharge and coupon, for an unknown platform', () => {
    const last = sum({ location: 3 }, { applies: 1, type: 1, amount: 20, onetime: 0 })?.platformPrice
    expect(sum({ platform: 'new', location: 3 }, undefined, last)?.total).toBe(11)
    expect(sum({ platform: 'new' })).toBeUndefined()
  })
})
