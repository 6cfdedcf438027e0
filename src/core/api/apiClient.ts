import { settings } from '@/core/settings'
import { apiAddress } from './addresses'
import { isRefusal, UnreadableAnswer } from './answers'
import { logFailure, OutdatedAnswer } from './failures'
import { fetchInTime } from './fetchInTime'
import { readAnswer } from './readAs'

export interface Credential {
  sessionId: string | null
  apiKey: string | null
}

interface SessionHooks {
  credential: () => Credential
  /** Ends a session that the provider refused; done when the customer stands at the sign-in screen. */
  end: (refusal: unknown) => Promise<void>
}

let session: SessionHooks = {
  credential: () => ({ sessionId: null, apiKey: null }),
  end: () => Promise.resolve(),
}

/** Start-up tells here whose session the requests belong to. */
export function connectSession(hooks: SessionHooks) {
  session = hooks
}

export function credentialHeaders(
  address: string,
  { sessionId, apiKey }: Credential,
): Record<string, string> {
  const isForApi =
    address === settings.apiBaseUrl || ['/', '?'].some(next => address.startsWith(settings.apiBaseUrl + next))
  if (!isForApi) return {}
  if (sessionId) return { sessionid: sessionId }
  return apiKey ? { 'X-API-KEY': apiKey } : {}
}

/** Whether an answer begins a session of its own, whatever has become of the one before. */
const opensSession = (address: string) =>
  ['login', 'signup', 'oauth'].map(name => apiAddress(name)).includes(address)

/**
 * The parsed body, or null without one. Some of the provider's pages declare their JSON as a web page; a real one, such
 * as a notice of maintenance, answers nothing.
 */
async function bodyOf(response: Response): Promise<unknown> {
  const type = response.headers.get('Content-Type') ?? ''
  const text = /json|html/.test(type) ? await response.text() : ''
  try {
    return text.trim() ? (JSON.parse(text) as unknown) : null
  } catch (cause) {
    if (response.ok) throw new UnreadableAnswer(`${response.url} answered no JSON`, { cause })
    return null
  }
}

async function send<T>(method: string, address: string, value?: unknown, example?: T, endsSession = true) {
  console.info(`sending a ${method} request to ${address}`)

  const { sessionId, apiKey } = session.credential()
  const refuseOutdated = () => {
    const current = session.credential()
    const isSame = current.sessionId === sessionId && current.apiKey === apiKey
    const hasNone = !current.sessionId && !current.apiKey
    if (!isSame && !(hasNone && opensSession(address))) throw new OutdatedAnswer()
  }

  let response: Response
  let answer: unknown
  try {
    response = await fetchInTime(address, {
      method,
      headers: { 'Content-Type': 'application/json', ...credentialHeaders(address, { sessionId, apiKey }) },
      body: value ? JSON.stringify(value) : null,
    })
    answer = await bodyOf(response)
  } finally {
    refuseOutdated()
  }
  if (response.ok && !isRefusal(answer, example))
    return example === undefined ? (answer as T) : readAnswer(example, answer)

  if (endsSession && [401, 403].includes(response.status)) await session.end(answer)
  logFailure(`${method} ${address} was refused`, answer)
  throw answer
}

/**
 * Every request to the provider's API. Resolves with the answer, read after an example (see `readAs`); without one the
 * caller merely claims a type. Rejects with an `ApiError`, null or an error.
 */
export const apiClient = {
  get: <T>(address: string, example?: T) => send('GET', address, undefined, example),
  delete: <T>(address: string, example?: T) => send('DELETE', address, undefined, example),
  post: <T>(address: string, body?: unknown, example?: T) => send('POST', address, body, example),
  put: <T>(address: string, body?: unknown, example?: T) => send('PUT', address, body, example),
  patch: <T>(address: string, body?: unknown, example?: T) => send('PATCH', address, body, example),
  /** For the log-out request alone, whose refusal must not start another log-out. */
  getNoLogout: (address: string) => send('GET', address, undefined, undefined, false),
}
