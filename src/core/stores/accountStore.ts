import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { anything, must, readAnswer, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'
import { speak } from '@/core/router/router'
import { settings } from '@/core/settings'
import { accountExample } from './accountRecord'

/** A range of IP addresses that may use the account. To delete it, `start` and `end` are sent back as they came. */
const ipLimit = { start: anything, end: anything, restrict: '' }
export type IpLimit = Read<typeof ipLimit>

const linkedProvider = { linked: false, url: '', account: '' }
export type LinkedProvider = Read<typeof linkedProvider>

/** The example for the account request. The store's initial state is based on it, too. */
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

/** Renames the fields that have another name in the store. */
const asState = ({ oauthproviders, oauthconfig, oauthadapters, ...account }: AccountAnswer) => ({
  ...account,
  oAuthProviders: oauthproviders,
  oAuthConfig: oauthconfig,
  oAuthAdapters: oauthadapters,
})

/** The account record exactly as the provider sent it, which is kept in addition to the converted one. */
const written = { data: tableOf(anything) }
const identified = { ...accountAnswer, data: must({ ...accountExample, account_id: must(0) }) }
const loadedAccount = readBy(answer => ({
  ...readAnswer(identified, answer),
  written: readAs(written, answer).data,
}))

const newest = newestLoad()
/** The latest load. It is still running while `loading` is true. */
let underWay: Promise<void> = Promise.resolve()

export const useAccountStore = defineStore('account', {
  state: () => ({
    loading: false,
    /** The last load failed, so `data` is from an earlier one or empty. */
    hasFailed: false,
    ...asState(readAs(accountAnswer, {})),
    /** The record as it came. Fields that the customer doesn't change are sent back with these values. */
    written: readAs(written, {}).data,
  }),
  getters: {
    isLoaded: state => state.data.account_id !== 0,
  },
  actions: {
    load(): Promise<void> {
      this.loading = true
      this.hasFailed = false
      // If a newer load has started, wait for that one.
      const done: Promise<void> = this.fetch().then(() => (done === underWay ? undefined : underWay))
      underWay = done
      return done
    },

    /** Loads the account if that has not been done yet. Joins a load that is still running. */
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
