import { computed, ref, watch } from 'vue'
import { useI18n } from 'vue-i18n'
import { asList, asRecord, isRecord, isRefusal } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { whileWaiting } from '@/core/dialogs/dialogs'
import { serviceAddress } from '@/core/services/addresses'
import { useOrderFlow, type OrderResult } from '@/core/services/order/useOrderFlow'
import { useLoading } from '@/core/widgets/useLoading'
import { fieldErrorsOf, orderFieldsOf, type FieldValues, type OrderField } from './domainField'
import type { OrderType } from './domainOffer'

/** What the registry wants to know for an order. */
interface OrderForm {
  /** Of a year in which the registrant's data are hidden; nothing where they can't be. */
  whois_cost?: number | string | null
  fields: OrderField[]
}

const isAccepted = (result: OrderResult) => !isRefusal(result) && result.continue !== false

/** The registry's fields with what was typed into them, and the order's road to the cart. */
export function useDomainOrder({ hostname, type }: { hostname: string; type: OrderType }) {
  const { t } = useI18n()
  const {
    answer: form,
    failure,
    load,
  } = useLoading(async () => {
    const request = () => apiClient.get<OrderForm | null>(serviceAddress('domains', 'order', hostname, type))
    const answer = asRecord(await whileWaiting(request, t('domains.order.loadingDomainFields')), 'fields')
    return { whoisCost: answer.whois_cost ?? undefined, fields: asList(answer.fields) }
  })

  const fields = computed(() => orderFieldsOf(form.value?.fields ?? []))
  const values = ref<FieldValues>({})
  watch(form, loaded => {
    values.value = Object.fromEntries(loaded?.fields.map(({ name, value }) => [name, value]) ?? [])
  })
  const hasWhoisPrivacy = ref(false)
  const errors = ref<ReturnType<typeof fieldErrorsOf>>({})

  const flow = useOrderFlow({
    module: 'domains',
    validateWith: 'patch',
    order: validateOnly => ({
      ...values.value,
      hostname,
      type,
      whois_privacy: hasWhoisPrivacy.value,
      // The terms stand in the summary, which follows the validation.
      tos: !validateOnly,
    }),
    validationText: t('domains.order.searchingDomain'),
    placementText: t('domains.order.searchingDomain'),
    readValidation: answer => (isRecord(answer) ? answer : {}),
    onValidated() {
      errors.value = {}
    },
    isValid: isAccepted,
    isPlaced: isAccepted,
    failure: reasons => `${t('domains.order.gotError')} \n${reasons}`,
    onRefused(refusal) {
      errors.value = fieldErrorsOf(refusal)
    },
  })

  return { form, failure, load, fields, values, hasWhoisPrivacy, errors, ...flow }
}
