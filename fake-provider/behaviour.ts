import { isRecord } from '@/core/api/answers'

type Answer = () => Promise<Response>

const sleep = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))

const page = (status: number, heading: string) =>
  new Response(`<!doctype html><h1>${heading}</h1>`, { status, headers: { 'Content-Type': 'text/html' } })

/** Carries out the request, then changes the body of its response if that is JSON. */
const reshape = (change: (json: string) => unknown) => async (answer: Answer) => {
  const response = await answer()
  if (!response.headers.get('Content-Type')?.includes('json')) return response
  return Response.json(change(await response.text()), { status: response.status })
}

/** Changes every value in a JSON response, innermost first. */
const reshapeEach = (change: (value: unknown) => unknown) =>
  reshape(json => JSON.parse(json, (_, value: unknown) => change(value)) as unknown)

const isPlain = (value: unknown) => value !== null && typeof value !== 'object'

/** Removes every second field of a record: those with an even index for 0, those with an odd index for 1. */
const leaveOut = (rest: 0 | 1) => (value: unknown) =>
  isRecord(value)
    ? Object.fromEntries(Object.entries(value).filter((_, position) => position % 2 !== rest))
    : value

/** The ways in which the provider can respond. The cookie `provider` sets one for a browser, such as "fail /vps". */
export const behaviours = {
  normal: answer => answer(),
  slow: async answer => {
    await sleep(3000)
    return answer()
  },
  fail: () => page(502, 'Bad gateway'),
  silent: () => new Promise(() => undefined),
  /** Carries out the request, but loses the connection before the response is complete. */
  lost: async answer => {
    await answer()
    // Start the response first: a browser resends the request if the connection breaks without any response.
    const stream = new ReadableStream({
      async pull(controller) {
        await sleep(20)
        controller.error(new Error('The connection is lost.'))
      },
    })
    return new Response(stream, { headers: { 'Content-Type': 'application/json' } })
  },
  /** Carries out the request, but responds with an error 500. */
  crash: async answer => {
    await answer()
    return Response.json({ message: 'The database has gone away.' }, { status: 500 })
  },
  // Failures that have the status 200.
  refuse: () => Response.json({ success: false, text: 'This is not possible now.' }),
  error: () => Response.json({ status: 'error', message: 'This is not possible now.' }),
  page: () => page(200, 'We will be back soon'),
  signIn: () => page(200, 'Sign in: <input type="password">'),
  null: () => Response.json(null),
  /** Carries out the request, but responds only with a sentence. */
  words: async answer => {
    const response = await answer()
    return response.ok ? Response.json({ text: 'It is done.' }) : response
  },
  // The normal response in other formats. Each also applies to nested values.
  /** Numbers as strings, and booleans as "1" and "0". */
  texts: reshapeEach(value =>
    isPlain(value) ? String(typeof value === 'boolean' ? Number(value) : value) : value,
  ),
  /** Arrays as objects with numeric keys. */
  records: reshapeEach(value => (Array.isArray(value) ? Object.assign({}, value) : value)),
  /** Arrays as objects with a named key for each entry, and empty objects as empty arrays. */
  names: reshapeEach(value => {
    if (!Array.isArray(value)) return isRecord(value) && !Object.keys(value).length ? [] : value
    return Object.fromEntries(value.map((entry: unknown, position) => [`row ${position}`, entry]))
  }),
  gaps: reshapeEach(leaveOut(1)),
  otherGaps: reshapeEach(leaveOut(0)),
  nulls: reshapeEach(value => (isPlain(value) ? null : value)),
  emptyLists: reshapeEach(value => (Array.isArray(value) ? [] : value)),
} satisfies Record<string, (answer: Answer) => Response | Promise<Response>>

export type Behaviour = keyof typeof behaviours

/** Responds as `told` by the cookie: for "fail /vps", only requests whose address contains "/vps" fail. */
export function behave(told: string, address: string, answer: Answer) {
  const [name = '', part = ''] = told.split(' ')
  const behaviour = Object.entries(behaviours).find(([known]) => known === name && address.includes(part))
  return (behaviour?.[1] ?? behaviours.normal)(answer)
}
