import { maybe, readAs, readBy } from '@/core/api/readAs'

/** The coupon that an order is validated with. The provider may write none as 0. */
export const couponCode = maybe(readBy(value => readAs('', value || '').replace(/^0$/, '')))
