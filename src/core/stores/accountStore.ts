import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { logFailure, OutdatedAnswer } from '@/core/api/failures'
import { speak } from '@/core/router/router'
import { settings } from '@/core/settings'
import { emptyAccount, type AccountRecord } from './accountRecord'
import { givenFields } from './givenFields'

/** A range of addresses from which the account may be used. */
export interface IpLimit {
  start: string
  end: string
  restrict: string
}

export interface LinkedProvider {
  linked?: boolean
  url?: string
  account?: string
}

export interface AccountAnswer {
  custid: number
  ima: string
  data: AccountRecord
  ip: string
  oauthproviders: Record<string, unknown>
  oauthconfig: { callback: string; providers: Record<string, LinkedProvider> }
  /** By provider name; an empty list where there are none. */
  oauthadapters: Record<string, unknown> | unknown[]
  limits: IpLimit[]
  gravatar: string
  language: string
  countryCurrencies: Record<string, string>
  enableLocales: boolean
  enableCurrencies: boolean
}

/** The newest request, under way while `loading`. */
let underWay: Promise<void> = Promise.resolve()
let latest = 0

export const useAccountStore = defineStore('account', {
  state: () => ({
    loading: false,
    /** The last load failed: the record is an earlier one, or empty. */
    hasFailed: false,
    custid: 0,
    ima: 'client',
    data: emptyAccount(),
    ip: '',
    oAuthProviders: {} as AccountAnswer['oauthproviders'],
    oAuthConfig: { callback: settings.oAuthCallbackUrl, providers: {} } as AccountAnswer['oauthconfig'],
    oAuthAdapters: [] as AccountAnswer['oauthadapters'],
    limits: [] as IpLimit[],
    gravatar: '',
    language: 'en-US',
    countryCurrencies: {} as Record<string, string>,
    enableLocales: true,
    enableCurrencies: false,
  }),
  getters: {
    isLoaded: state => Number(state.data.account_id) !== 0,
  },
  actions: {
    load(): Promise<void> {
      this.loading = true
      this.hasFailed = false
      underWay = this.fetch(++latest)
      return underWay
    },

    /** Loads the account unless it is there; joins a request that is under way. */
    async loadOnce() {
      if (this.isLoaded) return
      await (this.loading ? underWay : this.load())
    },

    async fetch(turn: number): Promise<void> {
      try {
        const answer = asRecord(await apiClient.get<AccountAnswer | null>(apiAddress('account')), 'data')
        asRecord(answer.data)
        if (turn === latest) this.take(answer)
      } catch (failure) {
        // A newer session has its own request.
        if (failure instanceof OutdatedAnswer) return
        logFailure('api failed', failure)
        if (turn === latest) Object.assign(this, { loading: false, hasFailed: true })
      }
      // What a newer request has overtaken is done when that one is.
      if (turn !== latest) await underWay
    },

    take({ oauthadapters, oauthconfig, oauthproviders, ...answer }: AccountAnswer) {
      const { countryCurrencies, custid, data, enableCurrencies, enableLocales } = answer
      const { gravatar, ima, ip, language, limits } = answer
      const account = { countryCurrencies, custid, data, gravatar, ima, ip, language, limits }
      const oAuth = { oAuthAdapters: oauthadapters, oAuthConfig: oauthconfig, oAuthProviders: oauthproviders }
      this.$reset()
      this.$patch(state =>
        Object.assign(state, givenFields({ ...account, ...oAuth, enableCurrencies, enableLocales })),
      )
      void speak(data.locale)
    },
  },
})
