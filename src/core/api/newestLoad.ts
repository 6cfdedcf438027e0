import { shallowReactive } from 'vue'
import { OutdatedAnswer } from './failures'

/** How often the provider was told something, and what it is being told just now. */
let changes = 0
const underWay = shallowReactive(new Map<unknown, Promise<unknown>>())

/** Whether a change of this name is under way, wherever the customer has gone since he asked for it. */
export const isUnderWay = (name: string) => underWay.has(name)
export const isAnythingUnderWay = () => underWay.size > 0

/**
 * Runs a request that may change what the provider keeps; loads that were asked before its end may tell how it was. The
 * requests that write do so by themselves, and a `get` that acts has to. What must not run beside another request has a
 * name in common with it: the later one is refused without a word, since the first one's answer isn't its own.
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

/** The same for a request that is always the same: whoever asks for it again meanwhile waits for the same answer. */
export const changingOnce = <Answer>(request: () => Promise<Answer>, name: string) =>
  (underWay.get(name) as Promise<Answer> | undefined) ?? changing(request, name)

/**
 * Decides which answer counts where one thing is loaded again and again: the newest load's, as the provider keeps it after
 * every change. A load that another one has overtaken rejects as outdated, whatever it was answered. Nobody waits for a
 * change that is under way; `again` is called at its end, to look once more.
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
