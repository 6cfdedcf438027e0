import { computed, ref, watch } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiClient } from '@/core/api/apiClient'
import { serviceAddress } from '@/core/services/addresses'
import { useOrderFlow } from '@/core/services/order/useOrderFlow'
import { whileWaiting } from '@/core/dialogs/dialogs'
import { useLoading } from '@/core/widgets/useLoading'
import { newWebsiteOrder, websiteOptions, withOffer, type WebsiteOrder } from './websiteOffer'

/** What is on sale, the order as it is put together, and its price. */
export function useWebsiteOrder() {
  const { t } = useI18n()
  const {
    answer: options,
    failure,
    load,
  } = useLoading(() =>
    whileWaiting(() => apiClient.get(serviceAddress('webhosting', 'order'), websiteOptions)),
  )

  const order = ref<WebsiteOrder>()
  const chosen = computed(() =>
    options.value?.serviceTypes.find(({ services_id }) => services_id === order.value?.packageId),
  )
  const offer = computed(() =>
    options.value?.serviceOffers.find(
      ({ service_offer_id }) => service_offer_id === order.value?.serviceOfferId,
    ),
  )
  const total = computed(() => {
    const cost = offer.value?.intro_cost ?? (chosen.value?.services_cost ?? 0) * (order.value?.period ?? 1)
    return `${options.value?.currencySymbol ?? ''}${cost.toFixed(2)}`
  })

  /** The provider may write them in another way. */
  function takeOver({ hostname, coupon }: { hostname?: string; coupon?: string }) {
    Object.assign(order.value ?? {}, hostname && { hostname }, coupon && { coupon })
  }

  const flow = useOrderFlow({
    module: 'webhosting',
    isPlacedByAny: true,
    order: () => (order.value ? withOffer(order.value, options.value?.serviceOffers ?? []) : {}),
    validationText: t('portal.dialogs.wait'),
    example: { hostname: '', coupon: '' },
    onValidated: takeOver,
    onRefused: (_, fields) => takeOver(fields),
  })

  watch(options, loaded => {
    if (!loaded) return
    order.value = newWebsiteOrder(loaded)
    if (!chosen.value) order.value.packageId = loaded.serviceTypes[0]?.services_id ?? order.value.packageId
    if (loaded.step === 'order_confirm') flow.step.value = 'order_confirm'
  })

  return { options, failure, load, order, chosen, offer, total, ...flow }
}
