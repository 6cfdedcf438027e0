import { OutdatedAnswer } from './failures'

/** How often the provider was told something, and what it is being told just now. */
let changes = 0
const underWay = new Set<Promise<unknown>>()

/** What a load sends is a question, whatever its method: some searches are posted. */
let isAsking = false

/**
 * Runs a request that may change what the provider keeps; loads that were asked before its end may tell how it was. The
 * requests that write do so by themselves, and a `get` that acts has to.
 */
export async function changing<Answer>(request: () => Promise<Answer>): Promise<Answer> {
  if (isAsking) return request()
  const change = request()
  underWay.add(change)
  try {
    return await change
  } finally {
    underWay.delete(change)
    changes++
  }
}

function ask<Answer>(request: () => Promise<Answer>) {
  isAsking = true
  try {
    return request()
  } finally {
    isAsking = false
  }
}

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
        answer = await ask(request)
      } finally {
        if (turn !== latest) throw new OutdatedAnswer()
      }
      if (changesBefore !== changes) continue
      if (again && underWay.size) void Promise.allSettled(underWay).then(() => turn === latest && again())
      return answer
    }
  }
}
