import { computed, reactive, watch } from 'vue'
import { useRoute } from 'vue-router'
import { asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { whileWaiting } from '@/core/dialogs/dialogs'
import { serviceAddress } from '@/core/services/addresses'
import { useLoading } from '@/core/widgets/useLoading'
import {
  bayLimits,
  drivesOf,
  priceOf,
  usedBays,
  type Configuration,
  type ServerOptions,
} from './configuration'

/** A server as it is put together. The address names the processor, and perhaps a drive, to begin with. */
export function useConfigurator() {
  const route = useRoute()
  const query = computed(() => {
    const { cpu, hd } = route.query
    const given = Object.entries({ cpu, hd }).filter(([, id]) => id && id !== '0')
    return new URLSearchParams(given.map(([name, id]) => [name, String(id)])).toString()
  })
  /** Without a processor the customer chooses one first. */
  const isCustomizing = computed(() => query.value !== '')

  const {
    answer: options,
    failure,
    isLoading,
    load,
  } = useLoading(() =>
    whileWaiting(async () => {
      const address = serviceAddress('servers', 'order') + (query.value && `?${query.value}`)
      return asRecord(await apiClient.get<ServerOptions | null>(address), 'config_li')
    }),
  )
  watch(query, load)

  const configuration = reactive<Configuration>({ cpu: 0, chosen: {}, drives: [] })
  const drives = computed(() => (options.value ? drivesOf(options.value, configuration.cpu) : {}))
  const limits = computed(() =>
    options.value ? bayLimits(options.value, configuration.cpu) : { lff: 0, sff: 0, nve: 0 },
  )
  const used = computed(() =>
    usedBays(
      configuration.drives.flatMap(id => drives.value[id]?.drive_type ?? []),
      limits.value,
    ),
  )
  const price = computed(() => options.value && priceOf(options.value, configuration))

  /** Whether the chassis has room for one more drive of a model. */
  function hasRoom(id: number | string) {
    const bay = drives.value[id]?.drive_type
    return bay !== undefined && used.value[bay] < limits.value[bay]
  }

  function addDrive(id: number | string) {
    if (hasRoom(id)) configuration.drives.push(Number(id))
  }

  watch(options, loaded => {
    if (!loaded) return
    const { cpu, hd, ...chosen } = loaded.form_values
    Object.assign(configuration, { cpu: loaded.cpu || (cpu ?? 0), chosen, drives: [] })
    if (hd) addDrive(hd)
  })

  return {
    options,
    failure,
    isLoading,
    load,
    isCustomizing,
    configuration,
    drives,
    limits,
    used,
    price,
    hasRoom,
    addDrive,
  }
}

export type Configurator = ReturnType<typeof useConfigurator>
