import { computed, ref, watch } from 'vue'
import { useI18n } from 'vue-i18n'
import { useRoute, useRouter } from 'vue-router'
import { asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText } from '@/core/api/failures'
import { showError, whileWaiting } from '@/core/dialogs/dialogs'
import { serviceAddress } from '@/core/services/addresses'
import { useOrderFlow } from '@/core/services/order/useOrderFlow'
import { useLoading } from '@/core/widgets/useLoading'
import { monthly } from './money'
import { newServerDetails } from './serverDetails'

const groupNames = ['cp', 'ips', 'os', 'bandwidth', 'raid'] as const

interface GroupOption {
  id: number
  name: string
  price: number | string
}

/** What the provider answers of a server that stands ready: its price, and what may be added to it. */
type ReadyOffer = Record<(typeof groupNames)[number], GroupOption[]> & {
  regions: { region_id: number; name: string }[]
  /** One certain machine. */
  a?: { name?: string; price: number | string }
  /** An offer that a coupon opens; it counts more than the machine. */
  c?: { name?: string; amount: number | string; server_region_id: number | string }
}

/** A ready server's order: what the address names, with an entry of each group. */
export function useReadyServer() {
  const { t } = useI18n()
  const route = useRoute()
  const router = useRouter()
  const { a, c } = route.query
  const query = new URLSearchParams({ ...(a && { a: String(a) }), ...(c && { c: String(c) }) })
  const address = `${serviceAddress('servers', 'order', 'buy_now_server')}?${query.toString()}`

  const { answer: offer, isLoading } = useLoading(async () => {
    try {
      const request = () => apiClient.get<ReadyOffer | null>(address)
      return asRecord(await whileWaiting(request), 'regions')
    } catch (failure) {
      void showError(failureText(failure)).then(() => router.push('/servers/order'))
      throw failure
    }
  })

  const chosen = ref<Record<string, number>>({})
  const region = ref(0)
  watch(offer, loaded => {
    if (!loaded) return
    region.value = Number(loaded.c?.server_region_id ?? loaded.regions[0]?.region_id ?? 0)
    chosen.value = Object.fromEntries(
      groupNames.flatMap(name => {
        const [first] = loaded[name]
        return first ? [[name, first.id]] : []
      }),
    )
  })

  const labels = {
    cp: 'selectControlPanel',
    ips: 'selectIps',
    os: 'selectOs',
    bandwidth: 'selectBandwidth',
    raid: 'selectRaid',
  }
  const groups = computed(() =>
    groupNames
      .map(name => ({
        name,
        label: t(`servers.order.${labels[name]}`),
        choices: (offer.value?.[name] ?? []).map(option => ({
          value: option.id,
          label: `${option.name} – ${monthly(option.price)}`,
        })),
      }))
      .filter(({ choices }) => choices.length),
  )

  const total = computed(() => {
    const price = Number(offer.value?.c?.amount ?? offer.value?.a?.price ?? 0)
    const added = groupNames.map(name =>
      Number(offer.value?.[name].find(({ id }) => id === chosen.value[name])?.price ?? 0),
    )
    return added.reduce((sum, cost) => sum + cost, price)
  })

  const details = ref(newServerDetails())
  const { isBusy, place } = useOrderFlow({
    module: 'servers',
    address: () => address,
    order: () => ({
      hostname: details.value.hostname,
      rootPassword: details.value.password,
      comments: details.value.comments,
      region: region.value,
      ...(c && { coupon: String(c) }),
      assetId: a ? Number(a) : null,
      ...chosen.value,
    }),
    placementText: t('vps.common.pleaseWait'),
    next: ({ service_id }) => `/order_needs_payment/SERVICEservers${service_id}`,
    failure: reasons => reasons,
  })

  return { offer, isLoading, groups, chosen, region, details, total, isBusy, place }
}
