import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { failureText, fieldOf, logFailure, saveFailureText } from '@/core/api/failures'
import { must, readAs } from '@/core/api/readAs'
import { resolveLocale } from '@/core/messages/locales'
import { applyLocale, translator } from '@/core/messages/translator'
import { changesSession, isPublic } from '@/core/router/publicPaths'
import { loadRouteTexts, router } from '@/core/router/router'
import { useAccountStore } from './accountStore'
import { loadWithAlert, useAlertStore } from './alertStore'
import { browserStorage, tabStorage } from './browserStorage'
import { resetStores } from './resetStores'
import {
  sessionAnswer,
  signInOptions,
  storedUser,
  type SignInBody,
  type SignUpBody,
  type UserRecord,
} from './sessionRecords'

type ExtraInput = 'tfa' | 'verify' | 'captcha'

const pause = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))

/** The log-out under way; every further one of the same session joins it. */
let leaving: { sessionId: string | null; done: Promise<void> } | undefined

export const useAuthStore = defineStore('auth', {
  state: () => ({
    /** Which extra inputs the sign-in screens show. */
    opts: { tfa: false, verify: false, captcha: true },
    /** Those that the provider has asked for, by the request that it refused: a code for one doesn't serve the other. */
    asked: { login: [] as ExtraInput[], signup: [] as ExtraInput[] },
    ...readAs(signInOptions, {}),
    apiKey: null as string | null,
    sessionId: browserStorage.getItem('sessionId'),
    remember: browserStorage.getItem('remember') === 'true',
    user: storedUser(),
    /** Where the customer wanted to go before he was asked to sign in. */
    returnUrl: null as string | null,
    /** Whose address that is: the customer's who was signed in here before, if there was one. */
    lastCustomer: null as number | null,
  }),
  actions: {
    loggedIn(): boolean {
      return [this.sessionId, this.apiKey].some(Boolean)
    },

    async load() {
      try {
        this.$patch(await apiClient.get(apiAddress('login'), signInOptions))
      } catch (failure) {
        logFailure('sign-in options failed', failure)
      }
    },

    async reloadCaptcha() {
      try {
        this.$patch(await apiClient.get(apiAddress('captcha'), { captcha: must('') }))
      } catch (failure) {
        logFailure('captcha failed', failure)
      }
    },

    login(body: SignInBody) {
      return this.enter('login', body, { tfa: 'tfa', verify: 'verify', captcha: 'captcha' })
    },

    signup(body: SignUpBody) {
      return this.enter('signup', body, { tfa: 'tfa', email_confirmation: 'verify', captcha: 'captcha' })
    },

    /**
     * Signs in with a request, and yields whether it did. A refusal is told in the alert bar and reveals the input that it
     * names.
     */
    async enter(endpoint: 'login' | 'signup', body: object, inputs: Record<string, ExtraInput>) {
      const alert = useAlertStore()
      // Screen readers say nothing of an alert that stays as it is.
      alert.clear()
      try {
        const user = await apiClient.post(apiAddress(endpoint), body, sessionAnswer)
        this.install(user, user.sessionId)
        await this.returnToScreen()
        return true
      } catch (failure) {
        logFailure('error:', failure)
        const input = inputs[fieldOf(failure)]
        if (input) {
          this.opts[input] = true
          this.asked[endpoint].push(input)
        }
        // Without an answer the new account may be there all the same.
        alert.error((endpoint === 'signup' ? saveFailureText : failureText)(failure))
        return false
      }
    },

    /** Begins a session: nothing of the one before stays but the return address and the remember-me choice. */
    install(user: UserRecord, sessionId: string | null | undefined, storesChoice = true) {
      this.resetStores()
      this.user = user
      this.sessionId = sessionId ?? null
      if (storesChoice) browserStorage.setItem('remember', String(this.remember))
      browserStorage.setItem('user', JSON.stringify(user))
      browserStorage.setItem('sessionId', sessionId ?? '')
    },

    /** Changes what the portal says of the signed-in customer, also after a reload. */
    changeUser(changes: UserRecord) {
      this.user = { ...this.user, ...changes }
      // Another tab may have stored the next customer.
      if (browserStorage.getItem('sessionId') === this.sessionId)
        browserStorage.setItem('user', JSON.stringify(this.user))
    },

    /** What the tab remembers is one customer's. The next one finds nothing of it, however the one before has left. */
    claimTab() {
      const customer = String(this.user.account_id)
      if (![null, customer].includes(tabStorage.getItem('customer'))) tabStorage.clear()
      tabStorage.setItem('customer', customer)
    },

    /** Goes to where the customer wanted to be before he signed in. Another one than the last begins at the dashboard. */
    async returnToScreen() {
      this.claimTab()
      const isHis = [null, this.user.account_id].includes(this.lastCustomer)
      const address = (isHis && this.returnUrl) || '/'
      try {
        const failure = await router.replace(address)
        if (!failure) this.$patch({ returnUrl: null, lastCustomer: null })
      } catch {
        // He is in all the same, and his sign-in isn't told as failed. The router opens the screen anew, or says so.
      }
    },

    /** Installs the session of an OAuth answer. The caller goes on to the return address. */
    setOAuthSession({ sessionId, account_id, account_lid, ima, name, gravatar }: UserRecord) {
      const user = {
        sessionId,
        account_id,
        account_lid,
        ima: ima ?? 'client',
        name: name ?? '',
        gravatar: gravatar ?? '',
      }
      this.install(user, sessionId, false)
    },

    /** Opens the portal as the customer whose session was issued elsewhere. */
    sudo(sessionId: string) {
      console.info('starting a sudo session')
      this.install({ sessionId }, sessionId, false)
      void this.completeSudo()
    },

    /** Learns from the account who the customer is. Where it can't be loaded, this can be tried again. */
    async completeSudo() {
      const { sessionId } = this
      const account = useAccountStore()
      await account.load()
      // A refused account request has ended the session.
      if (this.sessionId !== sessionId || account.hasFailed) return

      const { account_id, account_lid, name } = account.data
      this.changeUser({ account_id, account_lid, name, gravatar: account.gravatar, ima: 'client' })
      await this.returnToScreen()
    },

    resetStores() {
      const { returnUrl, remember } = this
      const lastCustomer = this.user.account_id ?? this.lastCustomer
      resetStores()
      this.$patch({ returnUrl, lastCustomer, remember })
    },

    logout() {
      const { sessionId } = this
      if (leaving?.sessionId === sessionId) return leaving.done
      const done = this.leave(sessionId).finally(() => {
        if (leaving?.done === done) leaving = undefined
      })
      leaving = { sessionId, done }
      return done
    },

    async leave(sessionId: string | null) {
      // Who closes the window before the provider answers is out all the same.
      if (browserStorage.getItem('sessionId') === sessionId)
        for (const key of ['user', 'sessionId']) browserStorage.removeItem(key)
      const farewell = apiClient
        .getNoLogout(apiAddress('logout'))
        .catch((failure: unknown) => logFailure('log-out failed', failure))
      await Promise.race([farewell, pause(5000)])

      // Meanwhile somebody may have signed in.
      if (this.sessionId === sessionId) await this.forgetCustomer()
    },

    /** Ends a session that the provider has refused, and tells why. The same customer will come back to where he was. */
    async expire(refusal: unknown) {
      // A refused sign-in tells its own failure, and who is leaving knows.
      const isNews = this.loggedIn() && leaving?.sessionId !== this.sessionId
      if (isNews) this.keepAddress()
      await this.logout()
      // A new session has no failure.
      if (!isNews || this.loggedIn()) return
      useAlertStore().error(failureText(refusal, translator.global.t('portal.failures.sessionEnded')))
    },

    /** Another tab has signed this customer out, or the browser has forgotten him. */
    async followOtherTab({ key, oldValue, newValue }: StorageEvent) {
      const isOver = key === null || (key === 'sessionId' && oldValue === this.sessionId && newValue === null)
      if (!isOver || !this.loggedIn()) return
      this.keepAddress()
      await this.forgetCustomer()
      if (!this.loggedIn()) useAlertStore().error(translator.global.t('portal.failures.sessionEnded'))
    },

    keepAddress() {
      const { path, fullPath } = router.resolve(router.options.history.location)
      if (!isPublic(path)) this.returnUrl = fullPath
    },

    /** Nothing of the customer stays in the browser or on the screen. */
    async forgetCustomer() {
      const { sessionId } = this
      const lastCustomer = this.user.account_id ?? this.lastCustomer
      this.$patch({ sessionId: null, apiKey: null, lastCustomer })
      this.user = {}
      // Who comes back to where he was finds what he has typed there.
      const isLeaving = sessionId && this.returnUrl === null
      if (isLeaving) tabStorage.clear()
      // In another tab a new session may have been stored.
      if ([null, '', sessionId].includes(browserStorage.getItem('sessionId'))) {
        for (const key of ['user', 'sessionId', 'locale']) browserStorage.removeItem(key)
        if (isLeaving) browserStorage.clear('customer')
      }
      // The next customer may not read the language of this one.
      applyLocale(resolveLocale())
      void loadRouteTexts(router.currentRoute.value)

      const { path } = router.currentRoute.value
      const passesOn = changesSession(path)
      // A form that anybody may fill in stays as it is.
      if (isPublic(path) && !passesOn) return
      // The back button must not lead to an address that signs in or out by itself, nor twice to where he comes back.
      const replace = passesOn || this.returnUrl !== null
      // This customer's screen goes even when the next one can't be loaded.
      await router.push({ path: '/login', replace }).catch(() => loadWithAlert('/login'))
    },
  },
})
