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

function swapContainer(json: string): unknown {
  const value = JSON.parse(json) as object | null
  return Array.isArray(value) ? Object.assign({}, value) : Object.values(value ?? {})
}

function swapType(value: unknown) {
  if (typeof value === 'number') return String(value)
  return typeof value === 'string' && value.trim() && !Number.isNaN(Number(value)) ? Number(value) : value
}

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
  refuse: () => Response.json({ success: false, text: 'This is not possible now.' }),
  page: () => page(200, 'We will be back soon'),
  null: () => Response.json(null),
  /** A record in place of a list, and a list in place of a record. */
  record: reshape(swapContainer),
  /** Texts in place of numbers, and numbers in place of texts that hold one. */
  texts: reshape(json => JSON.parse(json, (_, value) => swapType(value)) as unknown),
} satisfies Record<string, (answer: Answer) => Response | Promise<Response>>

export type Behaviour = keyof typeof behaviours

/** Answers a request as the cookie says; a behaviour may be limited to addresses that hold a text. */
export function behave(told: string, address: string, answer: Answer) {
  const [name = '', part = ''] = told.split(' ')
  const behaviour = Object.entries(behaviours).find(([known]) => known === name && address.includes(part))
  return (behaviour?.[1] ?? behaviours.normal)(answer)
}
