/** After this long without the beginning of an answer, the connection counts as lost. */
const longestSilence = 2 * 60 * 1000

/** In characters a millisecond: a large file takes its time on a slow line, and no answer begins before it is there. */
const slowestUpload = 20

/** No answer came. */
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

/** The platform's `fetch`, except that silence ends like a lost connection: nobody waits for ever. */
export async function fetchInTime(address: string, request: RequestInit = {}): Promise<Response> {
  const silence = new AbortController()
  const upload = typeof request.body === 'string' ? request.body.length / slowestUpload : 0
  const timer = setTimeout(() => silence.abort(), longestSilence + upload)
  try {
    return await fetch(address, { ...request, signal: silence.signal })
  } catch (cause) {
    // Who still sees the page has lost nothing, unless he stays on it after all.
    if (isBeingLeft) await pause(20_000)
    // What is asked for may hold a secret, and this is written down.
    throw new LostConnection(`${address.split('?')[0]} was not answered`, { cause })
  } finally {
    clearTimeout(timer)
  }
}
