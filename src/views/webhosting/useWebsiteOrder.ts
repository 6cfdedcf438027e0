import { computed, ref, watch } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiClient } from '@/core/api/apiClient'
import { serviceAddress } from '@/core/services/addresses'
import { useCoupon } from '@/core/services/order/useCoupon'
import { useOrderFlow } from '@/core/services/order/useOrderFlow'
import { useLoading } from '@/core/widgets/useLoading'
import { findOffer, newWebsiteOrder, websiteOptions, withOffer, type WebsiteOrder } from './websiteOffer'

/** Loads the packages and offers, holds the customer's order, and calculates its price. */
export function useWebsiteOrder() {
  const { t } = useI18n()
  const {
    answer: options,
    failure,
    load,
  } = useLoading(() => apiClient.get(serviceAddress('webhosting', 'order'), websiteOptions), {
    wait: () => t('portal.dialogs.wait'),
  })

  const order = ref<WebsiteOrder>()
  const chosen = computed(() =>
    options.value?.serviceTypes.find(({ services_id }) => services_id === order.value?.packageId),
  )
  const offer = computed(() =>
    findOffer(options.value?.serviceOffers ?? [], order.value?.serviceOfferId ?? 0),
  )
  /** Undefined if the provider sends no price. An offer has a single price for its whole period. */
  const total = computed(() => {
    const monthly = chosen.value?.services_cost
    if (offer.value) return offer.value.intro_cost
    return monthly === undefined ? undefined : monthly * (order.value?.period ?? 1)
  })
  const { info: couponInfo, image: couponImage } = useCoupon('webhosting', () => order.value?.coupon ?? '')

  const flow = useOrderFlow({
    module: 'webhosting',
    order: () => (order.value ? withOffer(order.value, options.value?.serviceOffers ?? []) : {}),
    validationText: t('portal.dialogs.wait'),
  })

  // The options reload when prices may have changed, such as to another currency. The customer's input stays, but the
  // order returns to the form, so that the customer confirms the new price.
  watch(options, loaded => {
    if (!loaded) return
    flow.step.value = !order.value && loaded.step === 'order_confirm' ? 'order_confirm' : 'form'
    order.value ??= newWebsiteOrder(loaded)
    if (!chosen.value) order.value.packageId = loaded.serviceTypes[0]?.services_id ?? order.value.packageId
  })

  return { options, failure, load, order, chosen, offer, total, couponInfo, couponImage, ...flow }
}
