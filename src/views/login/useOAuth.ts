import { onScopeDispose, reactive, type Ref } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiAddress } from '@/core/api/addresses'
import { isNo, isRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText, logFailure, saveFailureText } from '@/core/api/failures'
import { afterYes, readAnswer, readAs, type Read } from '@/core/api/readAs'
import { showError, showInfo, showWarning, whileWaiting } from '@/core/dialogs/dialogs'
import { settings } from '@/core/settings'
import { useAuthStore } from '@/core/stores/authStore'
import { sessionAnswer, userRecord, type UserRecord } from '@/core/stores/sessionRecords'

/** The fields of a message from the pop-up, apart from the session that a successful one contains. */
const emptyMessage = { type: '', oauth_token: '', email: '', display_name: '', message: '' }
type OAuthMessage = Read<typeof emptyMessage>

/** The inputs that the OAuth prompts share with the sign-in form. */
export interface Credentials {
  login: Ref<string>
  password: Ref<string>
  tfa: Ref<string>
  emailCode: Ref<string>
}

/** Signs the customer in through an identity provider, whose pages open in a pop-up on the API's host. */
export function useOAuth({ login, password, tfa, emailCode }: Credentials) {
  const { t } = useI18n()
  const auth = useAuthStore()
  const apiOrigin = new URL(settings.apiBaseUrl, location.href).origin

  const state = reactive({
    provider: '',
    /** The prompt that the customer has to answer, if any. */
    prompt: '' as '' | 'twoFactor' | 'link',
    token: '',
    /** The customer's name or email address, as reported by the identity provider. */
    name: '',
    /** Whether the customer has to enter a code that was sent to their email address. */
    wantsEmailCode: false,
    /** Whether that code confirms a new account, and not a link to an existing one. */
    isCreating: false,
    error: '',
  })

  const ask = (prompt: 'twoFactor' | 'link') => Object.assign(state, { prompt, error: '' })

  async function enter(session: UserRecord) {
    Object.assign(state, { prompt: '', token: '' })
    auth.setOAuthSession(session)
    await auth.returnToScreen()
  }

  const tellFailedSignIn = (failure: unknown) => {
    state.error = failureText(failure, t('login.oauth.authFailed'))
    return showError({ title: t('login.oauth.error'), text: state.error })
  }

  const handlers: Record<string, (message: OAuthMessage, data: unknown) => unknown> = {
    async oauth_success(_, data) {
      try {
        await enter(readAnswer(sessionAnswer, data))
      } catch (failure) {
        await tellFailedSignIn(failure)
      }
    },
    oauth_2fa_required({ oauth_token }) {
      state.token = oauth_token
      ask('twoFactor')
    },
    oauth_link_required({ oauth_token, email, display_name }) {
      state.token = oauth_token
      state.name = display_name || email || state.provider
      state.wantsEmailCode = Boolean(emailCode.value)
      state.isCreating = false
      login.value = email
      ask('link')
    },
    oauth_error: ({ message }) => tellFailedSignIn({ message }),
  }

  /** Handles messages from the pop-up only: browser extensions send messages to the page, too. */
  function listen({ source, origin, data }: MessageEvent<unknown>) {
    const message = readAs(emptyMessage, data)
    if (source !== popUp || origin !== apiOrigin || !Object.hasOwn(handlers, message.type)) return
    stopListening()
    void handlers[message.type]?.(message, data)
  }
  const stopListening = () => removeEventListener('message', listen)
  onScopeDispose(stopListening)

  let popUp: Window | null = null
  function startOAuth(provider: string) {
    state.provider = provider
    const query = `provider=${encodeURIComponent(provider)}&origin=${encodeURIComponent(location.origin)}`
    popUp = window.open(`${apiAddress('oauth')}?${query}`, 'oauth', 'width=600,height=600')
    addEventListener('message', listen)
  }

  async function verifyOAuthTwoFactor() {
    const body = { code: tfa.value, oauth_token: state.token }
    try {
      const answer = await whileWaiting(() =>
        apiClient.patch(apiAddress('oauth'), body, afterYes(userRecord)),
      )
      // A wrong code doesn't fail the request, but `login` is false. After a correct one, it may be the customer's id.
      if (answer.sessionId && (Number(answer.login) > 0 || !isNo(answer.login))) {
        await enter(answer)
        return
      }
    } catch (failure) {
      // A refusal without a message also means that the code is wrong.
      if (!isRecord(failure) || !('success' in failure) || failureText(failure, ''))
        return tellFailure(failure, failureText(failure, t('login.twoFaVerificationFailed')))
    }
    await showError({ title: t('login.invalidCodeTitle'), text: t('login.invalidCodeRetry') })
  }

  async function tellFailure(failure: unknown, text: string) {
    logFailure('oauth failed', failure)
    state.error = text
    if (state.error) await showError({ title: t('login.error'), text: state.error })
  }

  async function linkOAuthAccount(create: boolean) {
    if (!login.value || !password.value) {
      await showWarning({ title: t('login.error'), text: t('login.oauth.enterEmailAndPassword') })
      return
    }
    state.error = ''
    const body = {
      login: login.value,
      password: password.value,
      oauth_token: state.token,
      ...(create && { create }),
      ...(emailCode.value && { email_confirmation: emailCode.value }),
    }
    try {
      await enter(await whileWaiting(() => apiClient.post(apiAddress('oauth'), body, sessionAnswer)))
    } catch (failure) {
      await tellRefusedLink(failure, create)
    }
  }

  async function tellRefusedLink(failure: unknown, create: boolean) {
    const reason = failureText(failure)
    if (reason === '2fa_required') {
      ask('twoFactor')
    } else if (reason === 'email_verification_required') {
      await showInfo({ title: t('login.oauth.verifyEmail'), text: t('login.oauth.verifyEmailSent') })
      Object.assign(state, { wantsEmailCode: true, isCreating: create })
    } else {
      // If the connection was lost, the account may still have been linked or created.
      const isLost = failure instanceof Error
      const text = isLost ? saveFailureText(failure) : failureText(failure, t('login.oauth.failedToLink'))
      await tellFailure(failure, text)
    }
  }

  return { state, startOAuth, verifyOAuthTwoFactor, linkOAuthAccount }
}
