import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { failureText, fieldOf, logFailure, saveFailureText } from '@/core/api/failures'
import { pause } from '@/core/api/pause'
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

/** The log-out that is running. Further log-outs of the same session join it. */
let leaving: { sessionId: string | null; done: Promise<void> } | undefined

export const useAuthStore = defineStore('auth', {
  state: () => ({
    /** Whether to show the authenticator input and, at sign-in, Turnstile. No screen reads `verify` (see `asked`). */
    opts: { tfa: false, verify: false, captcha: true },
    /** The inputs that the provider has asked for, by request: a code for signing in is not valid for signing up. */
    asked: { login: [] as ExtraInput[], signup: [] as ExtraInput[] },
    ...readAs(signInOptions, {}),
    apiKey: null as string | null,
    sessionId: browserStorage.getItem('sessionId'),
    remember: browserStorage.getItem('remember') === 'true',
    user: storedUser(),
    /** The address that the customer wanted to open before they had to sign in. */
    returnUrl: null as string | null,
    /** The account id of the customer who was signed in before, and to whom `returnUrl` belongs. */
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
     * Sends a sign-in or sign-up request, and returns whether it succeeded. A refusal is shown as an alert, together
     * with the input that it asks for.
     */
    async enter(endpoint: 'login' | 'signup', body: object, inputs: Record<string, ExtraInput>) {
      const alert = useAlertStore()
      // Screen readers don't announce an alert whose text stays the same.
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
        // If the answer to a sign-up was lost, the account may exist anyway.
        alert.error((endpoint === 'signup' ? saveFailureText : failureText)(failure))
        return false
      }
    },

    /** Starts a session. Only the return address and the "remember me" choice are kept from the previous one. */
    install(user: UserRecord, sessionId: string | null | undefined, storesChoice = true) {
      this.resetStores()
      this.user = user
      this.sessionId = sessionId ?? null
      if (storesChoice) browserStorage.setItem('remember', String(this.remember))
      browserStorage.setItem('user', JSON.stringify(user))
      browserStorage.setItem('sessionId', sessionId ?? '')
    },

    /** Changes the signed-in customer's details, and stores them so that they survive a reload. */
    changeUser(changes: UserRecord) {
      this.user = { ...this.user, ...changes }
      // Another customer may have signed in on another tab. Leave their stored details alone.
      if (browserStorage.getItem('sessionId') === this.sessionId)
        browserStorage.setItem('user', JSON.stringify(this.user))
    },

    /** Clears the tab's storage if it belongs to another customer, however that customer's session has ended. */
    claimTab() {
      const customer = String(this.user.account_id)
      if (![null, customer].includes(tabStorage.getItem('customer'))) tabStorage.clear()
      tabStorage.setItem('customer', customer)
    },

    /** Opens `returnUrl`, or the dashboard if there is none or if it belongs to another customer. */
    async returnToScreen() {
      this.claimTab()
      const isHis = [null, this.user.account_id].includes(this.lastCustomer)
      const address = (isHis && this.returnUrl) || '/'
      try {
        const failure = await router.replace(address)
        if (!failure) this.$patch({ returnUrl: null, lastCustomer: null })
      } catch {
        // The page failed to load, but the sign-in has succeeded. `openAnew` reloads the page or reports the failure.
      }
    },

    /** Starts the session of an OAuth answer. The caller then opens the return address. */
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

    /** Signs in with the id of a session that was created elsewhere. */
    sudo(sessionId: string) {
      console.info('starting a sudo session')
      this.install({ sessionId }, sessionId, false)
      void this.completeSudo()
    },

    /** Loads the account to find out who the customer is. Can be called again if that fails. */
    async completeSudo() {
      const { sessionId } = this
      const account = useAccountStore()
      await account.load()
      // If the provider refused the account request, the session has ended.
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
      // Forget the session at once, in case the customer closes the window before the provider answers.
      if (browserStorage.getItem('sessionId') === sessionId)
        for (const key of ['user', 'sessionId']) browserStorage.removeItem(key)
      const farewell = apiClient
        .getNoLogout(apiAddress('logout'))
        .catch((failure: unknown) => logFailure('log-out failed', failure))
      await Promise.race([farewell, pause(5000)])

      // Somebody may have signed in while this was waiting.
      if (this.sessionId === sessionId) await this.forgetCustomer()
    },

    /** Ends a session that the provider has rejected, and shows why. Only the same customer returns to this page. */
    async expire(refusal: unknown) {
      // A refused sign-in reports its own failure, and a customer who is signing out needs no explanation.
      const isNews = this.loggedIn() && leaving?.sessionId !== this.sessionId
      if (isNews) this.keepAddress()
      await this.logout()
      // Don't show the failure if a new session has started.
      if (!isNews || this.loggedIn()) return
      useAlertStore().error(failureText(refusal, translator.global.t('portal.failures.sessionEnded')))
    },

    /** Ends the session here if another tab has signed out, or if the browser's storage was cleared. */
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

    /** Removes the customer's data from the browser, and leaves their screen. */
    async forgetCustomer() {
      const { sessionId } = this
      const lastCustomer = this.user.account_id ?? this.lastCustomer
      this.$patch({ sessionId: null, apiKey: null, lastCustomer })
      this.user = {}
      // Keep what the customer has typed if they will return to this page.
      const isLeaving = sessionId && this.returnUrl === null
      if (isLeaving) tabStorage.clear()
      // Another tab may have stored a new session. Leave that alone.
      if ([null, '', sessionId].includes(browserStorage.getItem('sessionId'))) {
        for (const key of ['user', 'sessionId', 'locale']) browserStorage.removeItem(key)
        if (isLeaving) browserStorage.clear('customer')
      }
      // Return to the browser's language: the next customer may not understand this customer's.
      applyLocale(resolveLocale())
      void loadRouteTexts(router.currentRoute.value)

      const { path } = router.currentRoute.value
      const passesOn = changesSession(path)
      // Stay on public pages, so that a form there keeps its input.
      if (isPublic(path) && !passesOn) return
      // Replace `/logout` and `/sudo` in the history, so that the back button doesn't open them again. Also replace a
      // page that the customer will return to, so that it isn't in the history twice.
      const replace = passesOn || this.returnUrl !== null
      // If the sign-in screen can't be loaded, a full page load still removes this customer's screen.
      await router.push({ path: '/login', replace }).catch(() => loadWithAlert('/login'))
    },
  },
})
