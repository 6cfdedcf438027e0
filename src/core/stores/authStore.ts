import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { failureText, fieldOf, logFailure } from '@/core/api/failures'
import { resolveLocale } from '@/core/messages/locales'
import { applyLocale } from '@/core/messages/translator'
import { router } from '@/core/router/router'
import { settings } from '@/core/settings'
import { useAccountStore } from './accountStore'
import { useAlertStore } from './alertStore'
import { resetStores } from './resetStores'

/** The signed-in customer; after a sign-in the whole answer of that request. */
export interface UserRecord {
  sessionId?: string | null
  account_id?: number | string
  account_lid?: string
  ima?: string
  name?: string
  gravatar?: string
  [field: string]: unknown
}

export interface SignInBody {
  login: string
  passwd: string
  remember?: boolean
  tfa?: string
  verify?: string
  captcha?: string
}

export interface SignUpBody extends SignInBody {
  tos: boolean
  email_confirmation?: string
  'cf-turnstile-response'?: string
}

type ExtraInput = 'tfa' | 'verify' | 'captcha'

interface SignInOptions {
  logo: string
  captcha: string
  language: string
  counts: { vps: number; websites: number; servers: number }
}

const isRecord = (value: unknown): value is UserRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

function storedUser(): UserRecord {
  try {
    const user: unknown = JSON.parse(localStorage.getItem('user') ?? '{}')
    return isRecord(user) ? user : {}
  } catch {
    return {}
  }
}

const pause = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))

/** The log-out under way; every further one of the same session joins it. */
let leaving: { sessionId: string | null; done: Promise<void> } | undefined

export const useAuthStore = defineStore('auth', {
  state: () => ({
    /** Which extra inputs the sign-in screens show. */
    opts: { tfa: false, verify: false, captcha: true },
    /** The provider has refused a sign-in for want of the image captcha's answer. */
    wantsCaptchaAnswer: false,
    logo: settings.logoUrl,
    captcha: '',
    language: 'en-US',
    counts: { vps: 0, websites: 0, servers: 0 },
    apiKey: null as string | null,
    sessionId: localStorage.getItem('sessionId'),
    remember: localStorage.getItem('remember') === 'true',
    user: storedUser(),
    /** Where the customer wanted to go before he was asked to sign in. */
    returnUrl: null as string | null,
  }),
  actions: {
    loggedIn(): boolean {
      return [this.sessionId, this.apiKey].some(Boolean)
    },

    async load() {
      try {
        const { logo, captcha, language, counts } = await apiClient.get<SignInOptions>(apiAddress('login'))
        this.$patch({ logo, captcha, language, counts })
      } catch (failure) {
        logFailure('sign-in options failed', failure)
      }
    },

    async reloadCaptcha() {
      try {
        this.captcha = (await apiClient.get<Pick<SignInOptions, 'captcha'>>(apiAddress('captcha'))).captcha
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

    /** Signs in with a request; a refusal is told in the alert bar and reveals the input that it names. */
    async enter(endpoint: 'login' | 'signup', body: object, inputs: Record<string, ExtraInput>) {
      try {
        const answer = await apiClient.post<unknown>(apiAddress(endpoint), body)
        if (!isRecord(answer)) throw new Error('The answer is no record')
        this.install(answer, answer.sessionId)
        await this.returnToScreen()
        if (!this.loggedIn()) throw new Error('The answer holds no session')
      } catch (failure) {
        logFailure('error:', failure)
        const input = inputs[fieldOf(failure)]
        if (input) this.opts[input] = true
        if (input === 'captcha') this.wantsCaptchaAnswer = true
        useAlertStore().error(failureText(failure))
      }
    },

    /** Begins a session: nothing of the one before stays but the return address and the remember-me choice. */
    install(user: UserRecord, sessionId: string | null | undefined, storesChoice = true) {
      this.resetStores()
      this.user = user
      this.sessionId = sessionId ?? null
      if (storesChoice) localStorage.setItem('remember', String(this.remember))
      this.storeUser()
      localStorage.setItem('sessionId', sessionId ?? '')
    },

    storeUser() {
      localStorage.setItem('user', JSON.stringify(this.user))
    },

    /** Goes to where the customer wanted to be before he signed in. */
    async returnToScreen() {
      const failure = await router.replace(this.returnUrl ?? '/')
      if (!failure) this.returnUrl = null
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
      this.install({ ...storedUser(), sessionId }, sessionId, false)
      void this.completeSudo(sessionId)
    },

    async completeSudo(sessionId: string) {
      const account = useAccountStore()
      await account.load()
      // A refused account request has ended the session.
      if (this.sessionId !== sessionId) return

      const { account_id, account_lid, name } = account.data
      this.user = { ...this.user, account_id, account_lid, name, gravatar: account.gravatar, ima: 'client' }
      this.storeUser()
      await this.returnToScreen()
    },

    resetStores() {
      const { returnUrl, remember } = this
      resetStores()
      this.$patch({ returnUrl, remember })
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
      const farewell = apiClient
        .getNoLogout(apiAddress('logout'))
        .catch((failure: unknown) => logFailure('log-out failed', failure))
      await Promise.race([farewell, pause(5000)])

      // Meanwhile somebody may have signed in.
      if (this.sessionId !== sessionId) return
      this.$patch({ sessionId: null, apiKey: null })
      this.user = {}
      // In another tab a new session may have been stored.
      if ((localStorage.getItem('sessionId') ?? '') === (sessionId ?? '')) {
        localStorage.removeItem('user')
        localStorage.removeItem('sessionId')
      }
      // The next customer may not read the language of this one.
      applyLocale(resolveLocale())
      // The back button must not lead to an address that signs in or out by itself.
      const replace = /^\/(logout|sudo)\b/.test(router.currentRoute.value.path)
      // Nothing of this customer stays on the screen, not even when the next one can't be loaded.
      await router.push({ path: '/login', replace }).catch(() => location.assign('/login'))
    },
  },
})
