import { ref, watch, type Ref } from 'vue'
import { useCoupon } from '@/core/services/order/useCoupon'
import { fitOrder } from './fitOrder'
import { newOrder, priceOf, type VpsOffer } from './vpsOffer'
import type { PriceSummary } from './vpsPrice'

/** An order as it is put together, and its price, which follows every choice. */
export function useVpsOrder(offer: Readonly<Ref<VpsOffer | undefined>>) {
  const order = ref(newOrder())
  const price = ref<PriceSummary>()
  const { info, image } = useCoupon('vps', () => order.value.coupon)

  watch(
    [offer, order, info],
    () => {
      const changes = offer.value && fitOrder(offer.value, order.value)
      if (!offer.value || !changes) return
      Object.assign(order.value, changes)
      const coupon = order.value.coupon ? info.value : undefined
      price.value = priceOf(offer.value, order.value, coupon, price.value?.platformPrice)
    },
    { deep: true },
  )

  return { order, price, couponImage: image }
}
