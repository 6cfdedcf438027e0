import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { apiAddress, webAddress } from './addresses'
import { UnreadableAnswer } from './answers'
import { apiClient, connectSession, type Credential } from './apiClient'
import { failureText, isOutcomeUnknown, OutdatedAnswer, saveFailureText } from './failures'
import { anything } from './readAs'

let credential: Credential
const end = vi.fn(() => Promise.resolve())
const answer = (body: unknown, status = 200) => vi.fn(() => Promise.resolve(Response.json(body, { status })))
const use = (fetch: (address: string, init: RequestInit) => Promise<Response>) =>
  vi.stubGlobal('fetch', fetch)

beforeEach(() => {
  credential = { sessionId: 'abc', apiKey: 'key' }
  end.mockClear()
  connectSession({ credential: () => credential, end })
})

describe('the credential', () => {
  const base = apiAddress().replace(/\/$/, '')
  it.each<[string, string, Credential, Record<string, string>]>([
    [
      'is the session id if there is also an API key',
      `${base}/vps`,
      { sessionId: 'abc', apiKey: 'key' },
      { sessionid: 'abc' },
    ],
    [
      'is the API key if the session id is empty',
      `${base}?a=1`,
      { sessionId: '', apiKey: 'key' },
      { 'X-API-KEY': 'key' },
    ],
    ['is missing if there is neither', base, { sessionId: null, apiKey: null }, {}],
    [
      'is not sent to addresses that only begin alike',
      `${base}x/vps`,
      { sessionId: 'abc', apiKey: null },
      {},
    ],
    [
      'is not sent to other addresses of the portal',
      '/vps/1/welcome_email',
      { sessionId: 'abc', apiKey: null },
      {},
    ],
  ])('%s', async (_, address, given, headers) => {
    credential = given
    const fetch = answer({})
    use(fetch)
    await apiClient.get(address)
    expect(fetch).toHaveBeenCalledWith(
      address,
      expect.objectContaining({
        headers: { 'Content-Type': 'application/json', ...headers },
        body: null,
        cache: 'no-store',
      }),
    )
  })
})

it('sends an empty object as the body, but no body without a value', async () => {
  const fetch = answer({})
  use(fetch)
  await apiClient.post('/a', {})
  await apiClient.post('/b')
  expect(fetch.mock.calls.map(([, init]: unknown[]) => (init as RequestInit).body)).toEqual(['{}', null])
})

it('ends the session after a 403 before the request rejects, except with getNoLogout', async () => {
  use(answer({ message: 'Expired' }, 403))
  let hasEnded = false
  end.mockImplementationOnce(async () => {
    await new Promise(resolve => setTimeout(resolve))
    hasEnded = true
  })
  await expect(apiClient.get('/a')).rejects.toEqual({ message: 'Expired' })
  expect(hasEnded).toBe(true)
  await expect(apiClient.getNoLogout('/a')).rejects.toEqual({ message: 'Expired' })
  expect(end).toHaveBeenCalledOnce()
})

it.each([200, 401])('drops a %i answer that belongs to an earlier session', async status => {
  use(() => {
    credential = { sessionId: 'next', apiKey: null }
    return Promise.resolve(Response.json({ secret: 1 }, { status }))
  })
  const failure = await apiClient.get('/a').catch((reason: unknown) => reason)
  expect(failure).toBeInstanceOf(OutdatedAnswer)
  expect(failureText(failure)).toBe('')
  expect(end).not.toHaveBeenCalled()
})

it.each([
  ['login', null, true],
  ['login', 'next', false],
  ['account', null, false],
])(
  'accepts the answer of /%s if the session has changed to %s in the meantime: %s',
  async (path, next, counts) => {
    use(() => {
      credential = { sessionId: next, apiKey: null }
      return Promise.resolve(Response.json({ sessionId: 'new' }))
    })
    const answer = await apiClient.post(apiAddress(path), {}, anything).catch(() => undefined)
    expect(Boolean(answer)).toBe(counts)
  },
)

it('times out after two minutes without an answer, and later for a large upload', async () => {
  vi.useFakeTimers()
  use(
    (_, { signal }) =>
      new Promise((__, reject) => signal?.addEventListener('abort', () => reject(signal.reason as Error))),
  )
  const failure = apiClient.get('/a').catch((reason: unknown) => reason)
  const told = vi.fn()
  apiClient.post('/a', { file: 'a'.repeat(5_000_000) }).catch(told)
  await vi.advanceTimersByTimeAsync(2 * 60 * 1000)
  expect(failureText(await failure)).toMatch(/could not be reached/)
  // The large file may still be uploading.
  expect(told).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(5 * 60 * 1000)
  expect(told).toHaveBeenCalled()
  vi.useRealTimers()
})

it('waits for a large answer while data keeps arriving, and times out when it stops', async () => {
  vi.useFakeTimers()
  const minute = 60 * 1000
  const parts = ['[1', ',2', ',3', ',4]']
  use((address, { signal }) => {
    const left = address === '/whole' ? [...parts] : parts.slice(0, 2)
    const body = new ReadableStream<Uint8Array>({
      start(stream) {
        signal?.addEventListener('abort', () => stream.error(signal.reason))
        const send = () => {
          const part = left.shift()
          if (part) stream.enqueue(new TextEncoder().encode(part))
          else if (address === '/whole') stream.close()
          if (part) setTimeout(send, 1.5 * minute)
        }
        send()
      },
    })
    return Promise.resolve(new Response(body, { headers: { 'Content-Type': 'application/json' } }))
  })
  const whole = apiClient.get('/whole', anything)
  const told = vi.fn<(failure: unknown) => void>()
  apiClient.get('/half', anything).catch(told)
  await vi.advanceTimersByTimeAsync(3 * minute)
  expect(told).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(3 * minute)
  expect(failureText(told.mock.calls[0]?.[0])).toMatch(/could not be reached/)
  expect(await whole).toEqual([1, 2, 3, 4])
  vi.useRealTimers()
})

it('reports a request that the browser aborts during a navigation only if the customer stays', async () => {
  vi.useFakeTimers()
  use(() => Promise.reject(new TypeError('cancelled')))
  const told = vi.fn<(failure: unknown) => void>()
  dispatchEvent(new Event('beforeunload'))
  apiClient.get('/a').catch(told)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(told).not.toHaveBeenCalled()
  // The customer is still on the page.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(failureText(told.mock.calls[0]?.[0])).toMatch(/could not be reached/)
  vi.useRealTimers()
})

it.each<[string, number, string, string, { answer?: unknown; isForeign?: boolean; hasEnded?: boolean }]>([
  ['an HTML page', 200, 'text/html', '<h1>Maintenance</h1>', { isForeign: true }],
  ['JSON with the type text/html', 200, 'text/html', '{"a":1}', { answer: { a: 1 } }],
  ['an empty answer', 200, 'application/json', '', { isForeign: true }],
  ['a refusal without a body', 401, 'application/json', '', { answer: {}, hasEnded: true }],
])('handles %s', async (_, status, type, body, { answer: expected, isForeign, hasEnded }) => {
  use(() => Promise.resolve(new Response(body, { status, headers: { 'Content-Type': type } })))
  const got = await apiClient.get('/a', anything).catch((reason: unknown) => reason)
  if (isForeign) expect(got).toBeInstanceOf(UnreadableAnswer)
  else expect(got).toEqual(expected)
  expect(end).toHaveBeenCalledTimes(hasEnded ? 1 : 0)
})

it('logs what went wrong, but no secrets of the request or the answer', async () => {
  const written = vi.spyOn(console, 'warn')
  use(answer({ message: 'No', rootpass: 'secret' }, 400))
  await apiClient.post('/a', { password: 'hidden' }).catch(() => undefined)
  const lines = JSON.stringify([written.mock.calls, vi.mocked(console.info).mock.calls])
  expect(lines).toContain('sending a POST request to /a')
  expect(lines).not.toMatch(/secret|hidden/)
})

it('rejects an answer that reports an error, even with status 200', async () => {
  use(answer({ error: 'Down' }))
  await expect(apiClient.post('/a')).rejects.toEqual({ error: 'Down' })
})

it.each([
  ['a text and a message', { text: 'A', message: 'B' }, 'A\nB', false],
  ['a list', { errors: ['A', 'B'] }, 'A\nB', false],
  ['a list for each field', { errors: { name: ['A'], email: { 0: 'B', 1: 'C' } } }, 'A\nB\nC', false],
  ['a record with a field name', { errors: [{ field: 'name', message: 'A' }] }, 'A', false],
  ['an answer without a body', null, expect.stringMatching(/^The provider could not answer/) as string, true],
  [
    'a message that is no text',
    { message: { deep: 1 } },
    expect.stringMatching(/^The provider/) as string,
    false,
  ],
])('builds the error message from %s', (_, failure, text, isUnknown) => {
  expect(failureText(failure)).toEqual(text)
  expect(isOutcomeUnknown(failure)).toBe(isUnknown)
})

it.each<[string, number, unknown, boolean, RegExp]>([
  ['fails with a message', 500, { message: 'Down' }, true, /^Down\nWe can't tell/],
  ['fails with a plain string', 503, 'Down', true, /^Down\nWe can't tell/],
  ['times out', 408, null, true, /^We can't tell/],
  ['has received too many requests', 429, null, false, /try again later/],
  ['rejects a large file', 413, null, false, /smaller file/],
])('reports whether the outcome is unknown if a server %s', async (_, status, body, isUnknown, words) => {
  use(answer(body, status))
  const failure = await apiClient.post('/a').catch((reason: unknown) => reason)
  // Stores wrap the failure in a reactive proxy.
  expect(isOutcomeUnknown(ref(failure).value)).toBe(isUnknown)
  expect(saveFailureText(failure)).toMatch(words)
})

it.each(['..', '.', '', '../vps/12', 'a\\..'])(
  'refuses to build an address with the segment "%s"',
  segment => {
    expect(() => apiAddress('tickets', segment, 'cancel')).toThrow()
    expect(apiAddress('tickets', 'search', './setup.sh?')).toMatch(/\/search\/\.%2Fsetup\.sh%3F$/)
  },
)

it.each([
  [' https://github.com/kim ', 'https://github.com/kim'],
  ['javascript:alert(1)', undefined],
  ['data:text/html,x', undefined],
  ['//evil.example', undefined],
  [null, undefined],
])('webAddress(%j) returns %s', (address, expected) => expect(webAddress(address)).toBe(expected))
