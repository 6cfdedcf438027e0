import { settings } from '@/core/settings'
import { apiAddress } from './addresses'
import { isRefusal, TooLargeAnswer, UnreadableAnswer } from './answers'
import { failureOf, isRefused, logFailure, OutdatedAnswer } from './failures'
import { fetchInTime } from './fetchInTime'
import { changing } from './newestLoad'
import { readAnswer, type Read } from './readAs'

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

/** The credential, for the API alone. */
export function buildAuthHeaders(address: string, { sessionId, apiKey }: Credential): Record<string, string> {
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
async function bodyOf(response: Response, address: string): Promise<unknown> {
  const type = response.headers.get('Content-Type') ?? ''
  if (!/json|html/.test(type)) return null
  // It is there already. A browser that can't hold it as a text yields an empty one, or fails.
  const text = await response.text().catch(() => '')
  if (response.body && !text) throw new TooLargeAnswer(address)
  try {
    return text.trim() ? (JSON.parse(text) as unknown) : null
  } catch (cause) {
    if (response.ok) throw new UnreadableAnswer(`${address} answered no JSON`, { cause })
    return null
  }
}

/** Reads an answer after its example; a refusal rejects with the whole answer. */
function parseResponseNoLogout<T>(response: Response, answer: unknown, example?: T): Read<T> | undefined {
  if (response.ok && !isRefusal(answer, example))
    return example === undefined ? undefined : readAnswer(example, answer)
  throw failureOf(response, answer)
}

/** The same, and whoever isn't signed in any more stands at the sign-in screen before he hears of it. */
async function parseResponse<T>(response: Response, answer: unknown, example?: T) {
  if ([401, 403].includes(response.status)) await session.end(answer)
  return parseResponseNoLogout(response, answer, example)
}

type Parser = <T>(
  response: Response,
  answer: unknown,
  example?: T,
) => Read<T> | undefined | Promise<Read<T> | undefined>

async function send<T>(
  method: string,
  address: string,
  value?: unknown,
  example?: T,
  parse: Parser = parseResponse,
) {
  console.info(`sending a ${method} request to ${address}`)

  const { sessionId, apiKey } = session.credential()
  const isOutdated = () => {
    const current = session.credential()
    const isSame = current.sessionId === sessionId && current.apiKey === apiKey
    const hasNone = !current.sessionId && !current.apiKey
    return !isSame && !(hasNone && opensSession(address))
  }

  try {
    const response = await fetchInTime(address, {
      method,
      headers: { 'Content-Type': 'application/json', ...buildAuthHeaders(address, { sessionId, apiKey }) },
      body: value ? JSON.stringify(value) : null,
    })
    const answer = await bodyOf(response, address)
    // What is refused to a session that has ended doesn't end the next one.
    const read = await (isOutdated() ? parseResponseNoLogout : parse)(response, answer, example)
    if (!isOutdated()) return read
  } catch (failure) {
    logFailure(`${address} failed`, failure)
    // Why a session has ended is told on the sign-in screen.
    throw isOutdated() ? new OutdatedAnswer(isRefused(failure)) : failure
  }
  throw new OutdatedAnswer()
}

function asking(method: string, parse: Parser = parseResponse) {
  function ask(address: string): Promise<undefined>
  function ask<T>(address: string, example: T): Promise<Read<T>>
  function ask<T>(address: string, example?: T) {
    const request = () => send(method, address, undefined, example, parse)
    return method === 'DELETE' ? changing(request) : request()
  }
  return ask
}

function telling(method: string) {
  function tell(address: string, body?: unknown): Promise<undefined>
  function tell<T>(address: string, body: unknown, example: T): Promise<Read<T>>
  function tell<T>(address: string, body?: unknown, example?: T) {
    return changing(() => send(method, address, body, example))
  }
  return tell
}

/**
 * Every request to the provider's API. Resolves with the answer, read after an example (see `readAs`), and with nothing
 * where none is given. Rejects with an `ApiError`, null or an error.
 */
export const apiClient = {
  get: asking('GET'),
  delete: asking('DELETE'),
  post: telling('POST'),
  /** A question that is posted. It changes nothing. */
  search: asking('POST'),
  put: telling('PUT'),
  patch: telling('PATCH'),
  /** For the log-out request, whose refusal must not start another log-out, and for what not every customer may ask. */
  getNoLogout: asking('GET', parseResponseNoLogout),
}
