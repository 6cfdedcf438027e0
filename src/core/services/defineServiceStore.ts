import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { must, orEmpty, readAs, tableOf } from '@/core/api/readAs'
import { serviceAddress } from './addresses'
import { asText, valueOf } from './list/serviceRows'
import { titleFields } from './modules'
import { billingDetails, clientLink, infoTable } from './serviceDetails'

/** The provider's answers are read after these examples (see `readAs`), and the state begins as an empty answer. */
interface StoreRules<Row extends object, Service extends object, Own extends object> {
  module: string
  /** What the list shows of a service. */
  row: Row
  /** The service itself. */
  service: Service
  /** What only this module tells of a service. */
  own?: Own
  /** What of it has another name in the provider's answer. */
  ownFields?: Partial<Record<keyof Own, string>>
  /** The service's id, where its fields stand in the answer itself. */
  flatId?: keyof Service & string
}

/** What a server says of an action that it has queued. */
const queuedAction = orEmpty({ text: '', queueId: 0 })

/** A getter of the field of `serviceInfo` that names the service. */
const titleOf =
  (field = '') =>
  (store: object) =>
    asText(valueOf((store as { serviceInfo: object }).serviceInfo, field))

/** The store of a service module: its list, and the one service that its view shows. */
export function defineServiceStore<Row extends object, Service extends object, Own extends object = object>(
  id: string,
  { module, row, service, own = {} as Own, ownFields, flatId }: StoreRules<Row, Service, Own>,
) {
  const [title, title2, title3] = titleFields(module)
  const details = {
    serviceInfo: service,
    clientLinks: [clientLink],
    billingDetails,
    custCurrency: '',
    custCurrencySymbol: '',
    pkg: '',
    extraInfoTables: tableOf(infoTable),
    ...own,
  }
  const names: Record<string, string | undefined> = {
    clientLinks: 'client_links',
    pkg: 'package',
    ...ownFields,
  }
  const nameOf = (field: string) => names[field] ?? field
  const answered = {
    ...Object.fromEntries(Object.entries<unknown>(details).map(([field, part]) => [nameOf(field), part])),
    ...(flatId ? { ...service, [flatId]: must(0) } : { serviceInfo: must(service) }),
  }

  /** The service that was asked for last; the answer for an earlier one is dropped. */
  let asked = ''

  const state = () => ({
    loading: false,
    error: false as unknown,
    rows: [] as Row[],
    /** The id that the details below were answered for. */
    loadedId: '',
    linkDisplay: false as string | false,
    responseText: '',
    queueId: 0,
    ...readAs(details, {}),
  })

  return defineStore(id, {
    state,
    getters: {
      titleField: titleOf(title),
      titleField2: titleOf(title2),
      titleField3: titleOf(title3),
    },
    actions: {
      async getAll() {
        Object.assign(this, { loading: true })
        try {
          // Thousands of rows that never change need no watching.
          const rows = markRaw(await apiClient.get(serviceAddress(module), [row]))
          Object.assign(this, { rows, error: false })
        } catch (failure) {
          logFailure('api failed', failure)
          Object.assign(this, { error: failure })
        } finally {
          Object.assign(this, { loading: false })
        }
      },

      /** Rejects when the service can't be loaded; the store then stays as it was. */
      async getById(serviceId: number | string) {
        asked = String(serviceId)
        const answer: Record<string, unknown> = await apiClient.get(
          serviceAddress(module, serviceId),
          answered,
        )
        if (asked !== String(serviceId)) return
        const parts = Object.keys(details).map(field => [field, answer[nameOf(field)]])
        this.$reset()
        Object.assign(this, {
          ...Object.fromEntries(parts),
          ...(flatId && { serviceInfo: answer }),
          loadedId: String(serviceId),
        })
      },

      /** Starts a queued action on the server; yields whether the server took it. */
      async queue(serviceId: number | string, link: string) {
        Object.assign(this, { loading: true })
        try {
          const { text, queueId } = await apiClient.get(serviceAddress(module, serviceId, link), queuedAction)
          Object.assign(this, { linkDisplay: text, responseText: text, queueId, error: false })
          return true
        } catch (failure) {
          logFailure('api failed', failure)
          Object.assign(this, { error: failure })
          return false
        } finally {
          Object.assign(this, { loading: false })
        }
      },
    },
  })
}

/** What the shared screens use of any module's store. */
export type ServiceStore = Pick<
  ReturnType<ReturnType<typeof defineServiceStore<object, object>>>,
  | 'loading'
  | 'error'
  | 'rows'
  | 'loadedId'
  | 'pkg'
  | 'linkDisplay'
  | 'serviceInfo'
  | 'clientLinks'
  | 'billingDetails'
  | 'custCurrencySymbol'
  | 'extraInfoTables'
  | 'titleField'
  | 'titleField2'
  | 'getAll'
  | 'getById'
  | 'queue'
>
