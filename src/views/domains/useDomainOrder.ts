import { computed, ref } from 'vue'
import { useI18n } from 'vue-i18n'
import { isYes } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { maybe, must } from '@/core/api/readAs'
import { serviceAddress } from '@/core/services/addresses'
import { useOrderFlow } from '@/core/services/order/useOrderFlow'
import { useDrafts } from '@/core/widgets/useDrafts'
import { useLoading } from '@/core/widgets/useLoading'
import { fieldErrorsOf, orderField, type FieldValues } from './domainField'
import type { OrderType } from './domainOffer'

/** The registry's order form. */
const orderForm = {
  /** The price of a year of Whois privacy; undefined if the domain can't have it. */
  whois_cost: maybe(0),
  fields: must([orderField]),
}

/** Loads the registry's order form, holds the customer's input, and validates and places the order. */
export function useDomainOrder({ hostname, type }: { hostname: string; type: OrderType }) {
  const { t } = useI18n()
  const {
    answer: form,
    failure,
    load,
  } = useLoading(() => apiClient.get(serviceAddress('domains', 'order', hostname, type), orderForm), {
    wait: () => t('domains.order.loadingDomainFields'),
  })

  const fields = computed(() => form.value?.fields ?? [])
  const values = useDrafts((): FieldValues =>
    Object.fromEntries(
      fields.value.map(({ name, kind, value }) => [name, kind === 'checkbox' ? isYes(value) : value]),
    ),
  )
  const hasWhoisPrivacy = ref(false)
  const errors = ref<ReturnType<typeof fieldErrorsOf>>({})

  const flow = useOrderFlow({
    module: 'domains',
    validateWith: 'patch',
    isPlacedByAny: true,
    order: () => ({
      ...values.value,
      hostname,
      type,
      whois_privacy: hasWhoisPrivacy.value,
      // Always true, since the validation has to check the same data that is ordered later. The summary asks for the
      // customer's consent before it places the order.
      tos: true,
    }),
    validationText: t('domains.order.searchingDomain'),
    placementText: t('domains.order.searchingDomain'),
    onValidated() {
      errors.value = {}
    },
    failure: reasons => `${t('domains.order.gotError')} \n${reasons}`,
    onRefused(refusal) {
      errors.value = fieldErrorsOf(refusal)
    },
  })

  return { form, failure, load, fields, values, hasWhoisPrivacy, errors, ...flow }
}
