import { TooLargeAnswer } from './answers'
import { pause } from './pause'

/** In milliseconds. The connection counts as lost if no data arrives for this long. */
const longestSilence = 2 * 60 * 1000

/** In characters per millisecond. Extends the timeout for large uploads, since the answer only begins after them. */
const slowestUpload = 20

/** In bytes. No browser can hold a longer string, and some have a lower limit. */
const largestAnswer = 2 ** 30

/** There was no answer, or only a part of it. */
export class LostConnection extends Error {
  override name = 'LostConnection'
}

/** Whether a page load has just begun. Some browsers then abort all requests, while the old page is still visible. */
export let isBeingLeft = false
async function noteLeaving() {
  isBeingLeft = true
  await pause(1000)
  isBeingLeft = false
}
// The fake provider imports this file in Node, where there is no `window`.
if (typeof window !== 'undefined') addEventListener('beforeunload', noteLeaving)

/**
 * Like `fetch`, but rejects with `LostConnection` if it fails or no data arrives for two minutes. A large answer may
 * take longer, as long as data keeps arriving. Resolves when the whole body has been read; an empty body is null.
 */
export async function fetchInTime(address: string, request: RequestInit = {}): Promise<Response> {
  const silence = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  function listen(patience = longestSilence) {
    clearTimeout(timer)
    timer = setTimeout(() => silence.abort(), patience)
  }
  let size = 0
  const upload = typeof request.body === 'string' ? request.body.length / slowestUpload : 0
  listen(longestSilence + upload)
  try {
    // When going back, browsers may reuse cached answers, such as those of the previous customer.
    const response = await fetch(address, { cache: 'no-store', ...request, signal: silence.signal })
    const arriving = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
      start: () => listen(),
      transform(part, whole) {
        listen()
        size += part.length
        whole.enqueue(part)
      },
    })
    const body = await new Response(response.body?.pipeThrough(arriving)).arrayBuffer()
    return new Response(body.byteLength ? body : null, response)
  } catch (cause) {
    if (size > largestAnswer) throw new TooLargeAnswer(address, { cause })
    // The browser may have aborted this request because the customer is leaving the page. Report a lost connection only
    // if they are still here after 20 seconds.
    if (isBeingLeft) await pause(20_000)
    // Leave out the query: it may contain a secret, and this message is logged.
    throw new LostConnection(`${address.split('?')[0]} was not answered`, { cause })
  } finally {
    clearTimeout(timer)
  }
}
