import { maybe, readAs, readBy } from '@/core/api/readAs'

/** Reads the coupon of a validated order. The provider may send 0 for no coupon. */
export const couponCode = maybe(readBy(value => readAs('', value || '').replace(/^0$/, '')))
