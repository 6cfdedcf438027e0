import { isRecord } from '@/core/api/answers'

type Answer = () => Promise<Response>

const sleep = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))

const page = (status: number, heading: string) =>
  new Response(`<!doctype html><h1>${heading}</h1>`, { status, headers: { 'Content-Type': 'text/html' } })

/** Carries the request out, and answers another form of what came of it. */
const reshape = (change: (json: string) => unknown) => async (answer: Answer) => {
  const response = await answer()
  if (!response.headers.get('Content-Type')?.includes('json')) return response
  return Response.json(change(await response.text()), { status: response.status })
}

/** Changes every value of an answer, the innermost first. */
const reshapeEach = (change: (value: unknown) => unknown) =>
  reshape(json => JSON.parse(json, (_, value: unknown) => change(value)) as unknown)

const isPlain = (value: unknown) => value !== null && typeof value !== 'object'

/** Leaves every second field of each record out: those at odd places, or those at even ones. */
const leaveOut = (rest: 0 | 1) => (value: unknown) =>
  isRecord(value)
    ? Object.fromEntries(Object.entries(value).filter((_, position) => position % 2 !== rest))
    : value

/** How the provider answers; told for one browser with the cookie `provider`, such as "fail /vps". */
export const behaviours = {
  normal: answer => answer(),
  slow: async answer => {
    await sleep(3000)
    return answer()
  },
  fail: () => page(502, 'Bad gateway'),
  silent: () => new Promise(() => undefined),
  /** The request is carried out, and the connection breaks before anybody hears of it. */
  lost: async answer => {
    await answer()
    // It begins, or a browser would send the request once more.
    const stream = new ReadableStream({
      async pull(controller) {
        await sleep(20)
        controller.error(new Error('The connection is lost.'))
      },
    })
    return new Response(stream, { headers: { 'Content-Type': 'application/json' } })
  },
  /** The request is carried out, and the server breaks down afterwards. */
  crash: async answer => {
    await answer()
    return Response.json({ message: 'The database has gone away.' }, { status: 500 })
  },
  // Refusals with the status 200.
  refuse: () => Response.json({ success: false, text: 'This is not possible now.' }),
  error: () => Response.json({ status: 'error', message: 'This is not possible now.' }),
  page: () => page(200, 'We will be back soon'),
  signIn: () => page(200, 'Sign in: <input type="password">'),
  null: () => Response.json(null),
  /** Done, and said so in words alone. */
  words: async answer => {
    const { ok } = await answer()
    return ok ? Response.json({ text: 'It is done.' }) : answer()
  },
  // The answer in other forms, nested values included.
  /** Numbers as texts, and switches as "1" and "0". */
  texts: reshapeEach(value =>
    isPlain(value) ? String(typeof value === 'boolean' ? Number(value) : value) : value,
  ),
  /** Lists as records with number keys. */
  records: reshapeEach(value => (Array.isArray(value) ? Object.assign({}, value) : value)),
  /** Lists as records with a name for each entry, and empty records as empty lists. */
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

/** Answers a request as the cookie says; a behaviour may be limited to addresses that hold a text. */
export function behave(told: string, address: string, answer: Answer) {
  const [name = '', part = ''] = told.split(' ')
  const behaviour = Object.entries(behaviours).find(([known]) => known === name && address.includes(part))
  return (behaviour?.[1] ?? behaviours.normal)(answer)
}
