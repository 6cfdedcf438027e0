import { vi } from 'vitest'
import type { Behaviour } from '#fake-provider/behaviour'
import { createProvider } from '#fake-provider/createProvider'

export interface SentRequest {
  method: string
  /** Path and query below the API's address, or the whole path of another page. */
  address: string
  headers: Headers
  body: unknown
}

/** The fake provider of the running test, and what the portal has sent to it. */
export let provider: ReturnType<typeof createProvider>
export let requests: SentRequest[] = []

type Change = (answer: Record<string, unknown>) => unknown
let changes: [part: string, change: Change][] = []

/** Changes what the provider answers where an address holds a text, on its way to the portal. */
export const changeAnswer = (part: string, change: Change) => void changes.unshift([part, change])

async function answer(request: Request) {
  const response = await provider.fetch(request)
  const [, change] = changes.find(([part]) => request.url.includes(part)) ?? []
  if (!change) return response
  return Response.json(change((await response.json()) as Record<string, unknown>), {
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

/** Answers the portal's requests with a fresh provider. */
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

/** Tells the provider how to answer, everywhere or where an address holds a text. */
export function tellProvider(behaviour: Behaviour, part = '') {
  document.cookie = `provider=${encodeURIComponent(`${behaviour} ${part}`.trim())}; path=/`
}

/** What was sent to an address, oldest first: `sent('POST /login')`. */
export const sent = (call: string) =>
  requests.filter(({ method, address }) => `${method} ${address}` === call).map(({ body }) => body)
