import { TooLargeAnswer } from './answers'

/** After this long without a further part of an answer, the connection counts as lost. */
const longestSilence = 2 * 60 * 1000

/** In characters a millisecond: a large file takes its time on a slow line, and no answer begins before it is there. */
const slowestUpload = 20

/** In bytes. Some browser may hold less, but none holds more as a text. */
const largestAnswer = 2 ** 30

/** No answer came, or not the whole of it. */
export class LostConnection extends Error {
  override name = 'LostConnection'
}

const pause = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))

/** Some browsers cancel every request as soon as the page is left, and go on showing it until the next one is there. */
let isBeingLeft = false
async function noteLeaving() {
  isBeingLeft = true
  await pause(1000)
  isBeingLeft = false
}
// The fake provider reads some of the core too, where there is no page.
if (typeof window !== 'undefined') addEventListener('beforeunload', noteLeaving)

/**
 * The platform's `fetch`, except that silence ends like a lost connection: nobody waits for ever. The answer is there whole,
 * however long a large one takes, so that whoever reads it need not wait again. One without a word has no body.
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
    // Going Back, a browser may take what it has kept, such as the answers to the customer before.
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
    // Who still sees the page has lost nothing, unless he stays on it after all.
    if (isBeingLeft) await pause(20_000)
    // What is asked for may hold a secret, and this is written down.
    throw new LostConnection(`${address.split('?')[0]} was not answered`, { cause })
  } finally {
    clearTimeout(timer)
  }
}
