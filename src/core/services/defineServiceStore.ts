import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { apiClient } from '@/core/api/apiClient'
import { logFailure, OutdatedAnswer } from '@/core/api/failures'
import { changingOnce, newestLoad } from '@/core/api/newestLoad'
import { must, readAs } from '@/core/api/readAs'
import { actionReply, wordsOf } from './actions/actionReply'
import { serviceAddress } from './addresses'
import { asText, valueOf } from './list/serviceRows'
import { titleFields } from './modules'
import { initialBilling, serviceDetails, type ClientLink, type ServiceDetails } from './serviceDetails'

/** `row`, `service` and `own` are examples that define how the provider's responses are read (see `readAs`). */
interface StoreRules<Row extends object, Service extends object, Own extends object> {
  module: string
  /** The state property that holds the list of services. The shared screens read it as `rows`. */
  list: string
  /** A service in the module's list. */
  row: Row
  /** The full record of a single service. */
  service: Service
  /** Fields of the response that aren't in `serviceDetails`, or that this module reads differently. */
  own?: Own
  /** Names of `own` fields in the response, where they differ: `{ osTemplate: 'os_template' }`. */
  ownFields?: Partial<Record<keyof Own, string>>
  /** The id field, if the response has the service's fields at its top level instead of in `serviceInfo`. */
  flatId?: keyof Service & string
  /** Initial values that aren't empty. Most modules have only those of the billing details. */
  initial?: object
}

/** Creates a getter for a field of `serviceInfo` that names the service. */
const titleOf =
  (field = '') =>
  (store: object) =>
    asText(valueOf((store as { serviceInfo: object }).serviceInfo, field))

/** Defines the store of a service module. It holds the module's list and the service that is currently open. */
export function defineServiceStore<Row extends object, Service extends object, Own extends object = object>(
  id: string,
  {
    module,
    list,
    row,
    service,
    own = {} as Own,
    ownFields,
    flatId,
    initial = initialBilling,
  }: StoreRules<Row, Service, Own>,
) {
  const [title, title2, title3] = titleFields(module)
  const { client_links: clientLinks, package: pkg, ...shared } = serviceDetails
  const details = { serviceInfo: service, clientLinks, pkg, ...shared, ...own }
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

  const newestList = newestLoad()
  /** Separate from `loading`, which must stay true if an action ends before the list has loaded. */
  let isListLoading = false
  const newestService = newestLoad()

  function state() {
    const begin = {
      loading: false,
      error: false as unknown,
      /** The id of the service that the details below belong to. */
      loadedId: '',
      linkDisplay: false as string | false,
      responseText: '',
      queueId: 0,
      ...readAs(details, {}),
    }
    Object.assign(
      begin,
      { [list]: [], custCurrency: 'USD', custCurrencySymbol: '$' },
      structuredClone(initial),
    )
    return begin
  }

  return defineStore(id, {
    state,
    getters: {
      rows: (store): Row[] => valueOf(store, list) as Row[],
      titleField: titleOf(title),
      titleField2: titleOf(title2),
      titleField3: titleOf(title3),
    },
    actions: {
      async getAll() {
        isListLoading = true
        Object.assign(this, { loading: true })
        try {
          const request = () => apiClient.get(serviceAddress(module), [row])
          const rows = await newestList(request, () => void this.getAll())
          // There may be thousands of rows, and they never change, so they don't need to be reactive.
          Object.assign(this, { [list]: markRaw(rows), error: false })
        } catch (failure) {
          if (failure instanceof OutdatedAnswer) return
          logFailure('api failed', failure)
          Object.assign(this, { error: failure })
        }
        isListLoading = false
        Object.assign(this, { loading: false })
      },

      /** Loads a service. Rejects if that fails, and leaves the store unchanged. */
      async getById(serviceId: number | string) {
        const rowsBefore = valueOf(this, list)
        const request = () => apiClient.get(serviceAddress(module, serviceId), answered)
        const answer: Record<string, unknown> = await newestService(
          request,
          () => void this.getById(serviceId).catch(() => undefined),
        )
        const parts = Object.keys(details).map(field => [field, answer[nameOf(field)]])
        const { loading, error, loadedId, linkDisplay, responseText, queueId } = this
        const rows = valueOf(this, list)
        this.$reset()
        Object.assign(this, {
          loading,
          error,
          // Keep a list that was loaded during this request.
          ...(rows !== rowsBefore && { [list]: rows }),
          // If the same service is reloaded, keep the server's response to an action: the page may still show it.
          ...(loadedId === String(serviceId) && { linkDisplay, responseText, queueId }),
          ...Object.fromEntries(parts),
          ...(flatId && { serviceInfo: answer }),
          loadedId: String(serviceId),
        })
      },

      /** Starts a queued action on the server. Resolves with whether the server accepted it. */
      async queue(serviceId: number | string, link: string) {
        Object.assign(this, { loading: true })
        try {
          const request = () => apiClient.get(serviceAddress(module, serviceId, link), actionReply)
          const reply = await changingOnce(request, `${module} ${serviceId} ${link}`)
          const text = wordsOf(reply)
          Object.assign(this, { linkDisplay: text, responseText: text, queueId: reply.queueId })
          return true
        } catch (failure) {
          logFailure('api failed', failure)
          Object.assign(this, { error: failure })
          return false
        } finally {
          Object.assign(this, { loading: isListLoading })
        }
      },
    },
  })
}

/** The part of a module's store that the shared screens use. */
export type ServiceModuleStore = Pick<
  ReturnType<ReturnType<typeof defineServiceStore<object, object>>>,
  | 'loading'
  | 'error'
  | 'rows'
  | 'loadedId'
  | 'linkDisplay'
  | 'titleField'
  | 'titleField2'
  | 'getAll'
  | 'getById'
  | 'queue'
> & { serviceInfo: object; clientLinks: ClientLink[]; pkg: string } & Pick<
    ServiceDetails,
    'billingDetails' | 'custCurrencySymbol' | 'extraInfoTables'
  >
