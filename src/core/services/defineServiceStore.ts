import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { asDone, asList, asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { builtInModules } from '@/core/stores/moduleSettings'
import { serviceAddress } from './addresses'
import { asText } from './list/serviceRows'
import type { BillingDetails, ClientLink, InfoTable, ServiceDetails } from './serviceDetails'

interface QueueAnswer {
  text?: string
  queueId?: number | string | null
}

interface StoreRules<Row extends object, Own extends object, Answer> {
  module: string
  emptyRow: () => Row
  billingDetails?: Partial<BillingDetails>
  serviceExtra?: () => unknown
  extraInfoTables?: () => Record<string, InfoTable>
  /** State that only this module has, its list of services among it. */
  own: () => Own
  list: keyof Own
  /** Which of it the provider's answer fills, and under which name. */
  ownFields?: Partial<Record<keyof Own, string>>
  /** Where a module answers in a form of its own: the parts that every view reads. */
  read?: (answer: Answer) => Partial<ServiceDetails<Row>>
}

const emptyBilling: BillingDetails = {
  service_last_invoice_date: '',
  service_payment_status: '',
  service_frequency: '',
  next_date: '',
  service_next_invoice_date: '',
  service_currency: 'USD',
  service_currency_symbol: '$',
  service_cost_info: '0.00',
  service_coupon: '',
  service_extra: [],
}

/** A getter of the field of `serviceInfo` that names the service. */
const titleOf =
  (field = '') =>
  (store: object): string =>
    asText((store as { serviceInfo: Record<string, unknown> }).serviceInfo[field])

/** The store of a service module: its list, and the one service that its view shows. */
export function defineServiceStore<
  Id extends string,
  Row extends object,
  Own extends object,
  Answer extends object = ServiceDetails<Row>,
>(id: Id, rules: StoreRules<Row, Own, Answer>) {
  const { module, ownFields = {}, read = (answer: Answer): Partial<ServiceDetails<Row>> => answer } = rules
  const titles = builtInModules()[module]

  /** The service that was asked for last; the answer for an earlier one is dropped. */
  let asked = ''

  const state = () => ({
    loading: false,
    error: false as unknown,
    /** The id that the details below were answered for. */
    loadedId: '',
    pkg: '',
    linkDisplay: false as string | false,
    responseText: '',
    queueId: null as QueueAnswer['queueId'],
    serviceInfo: rules.emptyRow(),
    clientLinks: [] as ClientLink[],
    billingDetails: { ...emptyBilling, ...rules.billingDetails },
    custCurrency: 'USD',
    custCurrencySymbol: '$',
    serviceExtra: rules.serviceExtra?.() ?? ([] as unknown),
    extraInfoTables: (rules.extraInfoTables?.() ?? {}) as ServiceDetails<Row>['extraInfoTables'],
    ...rules.own(),
  })

  return defineStore(id, {
    state,
    getters: {
      /** The services of the list, under a name that every module's store has. */
      rows: (store: object): object[] => (store as Partial<Record<PropertyKey, object[]>>)[rules.list] ?? [],
      titleField: titleOf(titles?.TITLE_FIELD),
      titleField2: titleOf(titles?.TITLE_FIELD2),
      titleField3: titleOf(titles?.TITLE_FIELD3),
    },
    actions: {
      async getAll() {
        Object.assign(this, { loading: true })
        try {
          const rows = asList(await apiClient.get<Row[] | null>(serviceAddress(module)))
          // Thousands of rows that never change need no watching.
          Object.assign(this, { [rules.list]: markRaw(rows), error: false })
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
        const answer = await apiClient.get<Answer>(serviceAddress(module, serviceId))
        if (asked !== String(serviceId)) return
        const details = asRecord(read(answer), 'serviceInfo')

        this.$reset()
        // What the answer lacks stays as it was at first, since the screens read it.
        const own = Object.entries<string | undefined>(ownFields)
          .map(([field, name]) => [field, (answer as Record<string, unknown>)[name ?? field]])
          .filter(([, value]) => value !== undefined && value !== null)
        Object.assign(this, {
          loadedId: String(serviceId),
          serviceInfo: details.serviceInfo,
          clientLinks: details.client_links ?? [],
          billingDetails: details.billingDetails ?? this.billingDetails,
          custCurrency: details.custCurrency,
          custCurrencySymbol: details.custCurrencySymbol,
          pkg: details.package ?? '',
          serviceExtra: details.serviceExtra,
          extraInfoTables: details.extraInfoTables,
          ...(Object.fromEntries(own) as Partial<Own>),
        })
      },

      /** Starts a queued action on the server; yields whether the server took it. */
      async queue(serviceId: number | string, link: string) {
        Object.assign(this, { loading: true })
        try {
          const address = serviceAddress(module, serviceId, link)
          const { text = '', queueId } = asDone(await apiClient.get<QueueAnswer | null>(address)) ?? {}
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
  ReturnType<ReturnType<typeof defineServiceStore<string, object, object>>>,
  | 'loading'
  | 'error'
  | 'loadedId'
  | 'pkg'
  | 'linkDisplay'
  | 'clientLinks'
  | 'billingDetails'
  | 'custCurrencySymbol'
  | 'extraInfoTables'
  | 'titleField'
  | 'titleField2'
  | 'rows'
  | 'getAll'
  | 'getById'
  | 'queue'
>
