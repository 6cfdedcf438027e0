import { ref, watch, type Ref } from 'vue'
import { useCoupon } from '@/core/services/order/useCoupon'
import { fitOrder } from './fitOrder'
import { newOrder, priceOf, type VpsOffer, type VpsOrder } from './vpsOffer'
import type { PriceSummary } from './vpsPrice'

/** Holds the values of the order form and keeps the price up to date. */
export function useVpsOrder(offer: Readonly<Ref<VpsOffer | undefined>>) {
  const order = ref(newOrder())
  const price = ref<PriceSummary>()
  const { info, image } = useCoupon('vps', () => order.value.coupon)

  /** Returns the price of an order. The coupon counts only if the order still has it: the provider may remove it. */
  const priceFor = (wanted: VpsOrder) =>
    offer.value &&
    priceOf(offer.value, wanted, wanted.coupon ? info.value : undefined, price.value?.platformPrice)

  watch(
    [offer, order, info],
    () => {
      const changes = offer.value && fitOrder(offer.value, order.value)
      if (!offer.value || !changes) return
      Object.assign(order.value, changes)
      price.value = priceFor(order.value)
    },
    { deep: true },
  )

  return { order, price, priceFor, couponImage: image }
}
