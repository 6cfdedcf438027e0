import { shallowReactive } from 'vue'
import { OutdatedAnswer } from './failures'

/** The number of changes that have ended. */
let changes = 0
/** The changes that are still running, by name. */
const underWay = shallowReactive(new Map<unknown, Promise<unknown>>())

/** Whether a change with this name is still running, even if the customer has left the page that started it. */
export const isUnderWay = (name: string) => underWay.has(name)
export const isAnythingUnderWay = () => underWay.size > 0

/**
 * Runs a request that may change data at the provider. Loads that began before its end are repeated (see `newestLoad`).
 * `apiClient` does this for all writing requests; a `get` that changes something has to be wrapped by its caller.
 *
 * Requests with the same name never run at the same time. The second one isn't sent and rejects with an empty refusal,
 * because the answer to the first one doesn't apply to it.
 */
export async function changing<Answer>(
  request: () => Promise<Answer>,
  name: unknown = Symbol(),
): Promise<Answer> {
  if (underWay.has(name)) {
    const refusal: unknown = {}
    throw refusal
  }
  const change = request()
  underWay.set(name, change)
  try {
    return await change
  } finally {
    underWay.delete(name)
    changes++
  }
}

/** Like `changing`, for requests that are always identical: a second call joins the one that is still running. */
export const changingOnce = <Answer>(request: () => Promise<Answer>, name: string) =>
  (underWay.get(name) as Promise<Answer> | undefined) ?? changing(request, name)

/**
 * Returns a function that loads data and drops stale answers. A load rejects with `OutdatedAnswer` if a newer one
 * begins before it ends, and repeats its request if a change (see `changing`) ends before the answer arrives. It
 * doesn't wait for changes that are still running: `again` is called when they have ended, to reload the data.
 */
export function newestLoad() {
  let latest = 0

  return async function load<Answer>(request: () => Promise<Answer>, again?: () => void): Promise<Answer> {
    const turn = ++latest
    for (;;) {
      const changesBefore = changes
      let answer: Answer
      try {
        answer = await request()
      } finally {
        if (turn !== latest) throw new OutdatedAnswer()
      }
      if (changesBefore !== changes) continue
      if (again && underWay.size)
        void Promise.allSettled(underWay.values()).then(() => turn === latest && again())
      return answer
    }
  }
}
