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
  /** Ends a session that the provider has rejected. Resolves once the customer is on the sign-in screen. */
  end: (refusal: unknown) => Promise<void>
}

let session: SessionHooks = {
  credential: () => ({ sessionId: null, apiKey: null }),
  end: () => Promise.resolve(),
}

/** Sets the session that requests belong to. Called at start-up. */
export function connectSession(hooks: SessionHooks) {
  session = hooks
}

/** Returns the authentication headers, or none for an address outside the API. */
export function buildAuthHeaders(address: string, { sessionId, apiKey }: Credential): Record<string, string> {
  const isForApi =
    address === settings.apiBaseUrl || ['/', '?'].some(next => address.startsWith(settings.apiBaseUrl + next))
  if (!isForApi) return {}
  if (sessionId) return { sessionid: sessionId }
  return apiKey ? { 'X-API-KEY': apiKey } : {}
}

/** Whether a request starts a session. Its answer stays valid if the previous session ends in the meantime. */
const opensSession = (address: string) =>
  ['login', 'signup', 'oauth'].map(name => apiAddress(name)).includes(address)

/**
 * Returns the parsed JSON body, or null if there is none. Also parses `text/html`, since some of the provider's pages
 * send JSON with that type. Real HTML, such as a maintenance notice, yields null, or throws if the status is a success.
 */
async function bodyOf(response: Response, address: string): Promise<unknown> {
  const type = response.headers.get('Content-Type') ?? ''
  if (!/json|html/.test(type)) return null
  // `fetchInTime` has read the whole body. If it is too long for a string, browsers return an empty one or throw.
  const text = await response.text().catch(() => '')
  if (response.body && !text) throw new TooLargeAnswer(address)
  try {
    return text.trim() ? (JSON.parse(text) as unknown) : null
  } catch (cause) {
    if (response.ok) throw new UnreadableAnswer(`${address} answered no JSON`, { cause })
    return null
  }
}

/** Converts an answer to the shape of its example. Throws the whole answer if it is a refusal. */
function parseResponseNoLogout<T>(response: Response, answer: unknown, example?: T): Read<T> | undefined {
  if (response.ok && !isRefusal(answer, example))
    return example === undefined ? undefined : readAnswer(example, answer)
  throw failureOf(response, answer)
}

/** Like `parseResponseNoLogout`, but a 401 or 403 first ends the session and opens the sign-in screen. */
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
    // A 401 or 403 that belongs to an earlier session must not end the current one.
    const read = await (isOutdated() ? parseResponseNoLogout : parse)(response, answer, example)
    if (!isOutdated()) return read
  } catch (failure) {
    logFailure(`${address} failed`, failure)
    // The sign-in screen explains why a session has ended. Screens show nothing for an `OutdatedAnswer`.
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
 * Sends requests to the provider's API. They resolve with the answer in the shape of the example (see `readAs`), or
 * with undefined if no example is given. They reject with the provider's refusal (an `ApiError` or a plain string),
 * with null or with an `Error`.
 */
export const apiClient = {
  get: asking('GET'),
  delete: asking('DELETE'),
  post: telling('POST'),
  /** A POST that only queries data. Unlike `post`, it doesn't count as a change (see `changing`). */
  search: asking('POST'),
  put: telling('PUT'),
  patch: telling('PATCH'),
  /** A GET whose refusal doesn't end the session: for the log-out, and for data that some customers may not see. */
  getNoLogout: asking('GET', parseResponseNoLogout),
}
