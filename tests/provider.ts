import { vi } from 'vitest'
import type { Behaviour } from '#fake-provider/behaviour'
import { createProvider } from '#fake-provider/createProvider'

export interface SentRequest {
  method: string
  /** The path and query, without the API's `/apiv2`. */
  address: string
  headers: Headers
  body: unknown
}

/** The fake provider of the current test, and the requests that the portal has sent to it. */
export let provider: ReturnType<typeof createProvider>
export let requests: SentRequest[] = []

type Change = (answer: Record<string, unknown>) => unknown
let changes: [part: string, change: Change][] = []

/**
 * Changes the provider's answer to each request whose address contains `part`. The latest matching change applies. It
 * may return a promise, which delays the answer.
 */
export const changeAnswer = (part: string, change: Change) => void changes.unshift([part, change])

async function answer(request: Request) {
  const response = await provider.fetch(request)
  const [, change] = changes.find(([part]) => request.url.includes(part)) ?? []
  if (!change) return response
  return Response.json(await change((await response.json()) as Record<string, unknown>), {
    status: response.status,
  })
}

const parse = (text: string): unknown => {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

function remember({ method, headers }: Request, { pathname, search }: URL, body: unknown) {
  const address = pathname.replace(/^\/apiv2/, '') + search
  requests.push({ method, address, headers, body: typeof body === 'string' ? parse(body) : undefined })
}

/** Replaces `fetch` with a new fake provider. */
export function startProvider() {
  provider = createProvider()
  requests = []
  changes = []

  vi.stubGlobal('fetch', async (address: string, { signal, ...init }: RequestInit = {}) => {
    const url = new URL(address, location.href)
    const request = new Request(url, init)
    if (document.cookie) request.headers.set('Cookie', document.cookie)
    remember(request, url, init.body)

    const silence = new Promise<never>((_, reject) =>
      signal?.addEventListener('abort', () => reject(signal.reason as Error)),
    )
    return Promise.race([answer(request), silence])
  })
}

/** Sets how the provider answers all requests, or those whose address contains `part`. */
export function tellProvider(behaviour: Behaviour, part = '') {
  document.cookie = `provider=${encodeURIComponent(`${behaviour} ${part}`.trim())}; path=/`
}

/** Returns the bodies that were sent to an address, oldest first: `sent('POST /login')`. */
export const sent = (call: string) =>
  requests.filter(({ method, address }) => `${method} ${address}` === call).map(({ body }) => body)
