import { computed, ref, watch } from 'vue'
import { useI18n } from 'vue-i18n'
import { asList, asRecord, isYes } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { cartRoute, serviceAddress } from '@/core/services/addresses'
import { isAccepted, useOrderFlow, type OrderResult } from '@/core/services/order/useOrderFlow'
import { whileWaiting } from '@/core/dialogs/dialogs'
import { useLoading } from '@/core/widgets/useLoading'
import { newWebsiteOrder, withOffer, type WebsiteOrder, type WebsiteOrderOptions } from './websiteOffer'

/** What is on sale, the order as it is put together, and its price. */
export function useWebsiteOrder() {
  const { t } = useI18n()
  const {
    answer: options,
    failure,
    load,
  } = useLoading(async () => {
    const request = apiClient.get<WebsiteOrderOptions | null>(serviceAddress('webhosting', 'order'))
    const answer = asRecord(await whileWaiting(() => request), 'serviceTypes')
    return {
      ...answer,
      packages: asList(answer.serviceTypes),
      offers: asList(answer.serviceOffers ?? []),
      hasDomains: isYes(answer.enableDomainRegistering),
    }
  })

  const order = ref<WebsiteOrder>()
  const chosen = computed(() =>
    options.value?.packages.find(({ services_id }) => services_id === order.value?.packageId),
  )
  const offer = computed(() =>
    options.value?.offers.find(({ service_offer_id }) => service_offer_id === order.value?.serviceOfferId),
  )
  const total = computed(() => {
    const cost =
      offer.value?.intro_cost ?? Number(chosen.value?.services_cost ?? 0) * (order.value?.period ?? 1)
    return `${options.value?.currencySymbol ?? ''}${Number(cost).toFixed(2)}`
  })

  const flow = useOrderFlow<OrderResult & { real_iids?: (number | string)[] } & Partial<WebsiteOrder>>({
    module: 'webhosting',
    order: () => (order.value ? withOffer(order.value, options.value?.offers ?? []) : {}),
    validationText: t('portal.dialogs.wait'),
    onValidated({ hostname, coupon }) {
      if (order.value)
        Object.assign(order.value, { ...(hostname && { hostname }), ...(coupon && { coupon }) })
    },
    isValid: isAccepted,
    isPlaced: ({ success }) => isYes(success),
    next: ({ real_iids }) => cartRoute(real_iids),
  })

  watch(options, loaded => {
    if (!loaded) return
    order.value = newWebsiteOrder(loaded)
    if (loaded.packages.length && !chosen.value) order.value.packageId = loaded.packages[0]?.services_id ?? 0
    if (loaded.step === 'order_confirm') flow.step.value = 'order_confirm'
  })

  return { options, failure, load, order, chosen, offer, total, ...flow }
}
