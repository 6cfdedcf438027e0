import { OutdatedAnswer } from './failures'

let changes = 0
let isAsking = false

/** Whether a request that begins now may change what the provider keeps. What a load sends is a question, as a search is. */
export const mayChange = (method: string) => method !== 'GET' && !isAsking

/** What was asked for before says how it was. Requests that write note it by themselves; a `get` that acts has to. */
export function noteChange() {
  changes++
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
 * every change. A load that another one has overtaken rejects as outdated, whatever it was answered.
 */
export function newestLoad() {
  let latest = 0

  return async function load<Answer>(request: () => Promise<Answer>): Promise<Answer> {
    const turn = ++latest
    for (;;) {
      const changesBefore = changes
      let answer: Answer
      try {
        answer = await ask(request)
      } finally {
        if (turn !== latest) throw new OutdatedAnswer()
      }
      if (changesBefore === changes) return answer
    }
  }
}
