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

/** The provider's answers are read after these examples (see `readAs`). */
interface StoreRules<Row extends object, Service extends object, Own extends object> {
  module: string
  /** What the store calls its list of services; the shared screens read it as `rows`. */
  list: string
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
  /** What the state begins with where that isn't empty; mostly just how bills begin. */
  initial?: object
}

/** A getter of the field of `serviceInfo` that names the service. */
const titleOf =
  (field = '') =>
  (store: object) =>
    asText(valueOf((store as { serviceInfo: object }).serviceInfo, field))

/** The store of a service module: its list, and the one service that its view shows. */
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
  /** An action that ends meanwhile doesn't end it. */
  let isListLoading = false
  const newestService = newestLoad()

  function state() {
    const begin = {
      loading: false,
      error: false as unknown,
      /** The id that the details below were answered for. */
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
          // Thousands of rows that never change need no watching.
          Object.assign(this, { [list]: markRaw(rows), error: false })
        } catch (failure) {
          if (failure instanceof OutdatedAnswer) return
          logFailure('api failed', failure)
          Object.assign(this, { error: failure })
        }
        isListLoading = false
        Object.assign(this, { loading: false })
      },

      /** Rejects when the service can't be loaded; the store then stays as it was. */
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
          // A list that was opened meanwhile stays.
          ...(rows !== rowsBefore && { [list]: rows }),
          // What the server has said of an action stands until it is left.
          ...(loadedId === String(serviceId) && { linkDisplay, responseText, queueId }),
          ...Object.fromEntries(parts),
          ...(flatId && { serviceInfo: answer }),
          loadedId: String(serviceId),
        })
      },

      /** Starts a queued action on the server; yields whether the server took it. */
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

/** What the shared screens use of any module's store. */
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
