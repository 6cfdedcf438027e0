import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { anything, must, readAnswer, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'
import { speak } from '@/core/router/router'
import { settings } from '@/core/settings'
import { accountExample } from './accountRecord'

/** A range of addresses from which the account may be used. The provider finds it by both, as it has written them. */
const ipLimit = { start: anything, end: anything, restrict: '' }
export type IpLimit = Read<typeof ipLimit>

const linkedProvider = { linked: false, url: '', account: '' }
export type LinkedProvider = Read<typeof linkedProvider>

/** What the provider answers of the customer, after which the state begins too. */
const accountAnswer = {
  custid: 0,
  ima: 'client',
  data: accountExample,
  ip: '',
  oauthproviders: tableOf(anything),
  oauthconfig: { callback: settings.oAuthCallbackUrl, providers: tableOf(linkedProvider) },
  /** By provider name. */
  oauthadapters: tableOf(anything),
  limits: [ipLimit],
  gravatar: '',
  language: 'en-US',
  countryCurrencies: tableOf(''),
  enableLocales: true,
  enableCurrencies: false,
}
export type AccountAnswer = Read<typeof accountAnswer>

/** The store has names of its own for some. */
const asState = ({ oauthproviders, oauthconfig, oauthadapters, ...account }: AccountAnswer) => ({
  ...account,
  oAuthProviders: oauthproviders,
  oAuthConfig: oauthconfig,
  oAuthAdapters: oauthadapters,
})

/** The record as the provider has written it, beside what is read of it. */
const written = { data: tableOf(anything) }
const identified = { ...accountAnswer, data: must({ ...accountExample, account_id: must(0) }) }
const loadedAccount = readBy(answer => ({
  ...readAnswer(identified, answer),
  written: readAs(written, answer).data,
}))

const newest = newestLoad()
/** The newest load, under way while `loading`. */
let underWay: Promise<void> = Promise.resolve()

export const useAccountStore = defineStore('account', {
  state: () => ({
    loading: false,
    /** The last load failed: the record is an earlier one, or empty. */
    hasFailed: false,
    ...asState(readAs(accountAnswer, {})),
    /** What the customer leaves alone goes back as it stands here. */
    written: readAs(written, {}).data,
  }),
  getters: {
    isLoaded: state => state.data.account_id !== 0,
  },
  actions: {
    load(): Promise<void> {
      this.loading = true
      this.hasFailed = false
      // What a newer load has overtaken is done when that one is.
      const done: Promise<void> = this.fetch().then(() => (done === underWay ? undefined : underWay))
      underWay = done
      return done
    },

    /** Loads the account unless it is there; joins a request that is under way. */
    async loadOnce() {
      if (this.isLoaded) return
      await (this.loading ? underWay : this.load())
    },

    async fetch() {
      try {
        const request = () => apiClient.get(apiAddress('account'), loadedAccount)
        const answer = await newest(request, () => void this.load())
        this.$reset()
        this.$patch(state => Object.assign(state, asState(answer)))
        void speak(answer.data.locale)
      } catch (failure) {
        if (failure instanceof OutdatedAnswer) return
        logFailure('api failed', failure)
        Object.assign(this, { loading: false, hasFailed: true })
      }
    },
  },
})
