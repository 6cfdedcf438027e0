/** After this long without the beginning of an answer, the connection counts as lost. */
const longestSilence = 2 * 60 * 1000

/** No answer came. */
export class LostConnection extends Error {
  override name = 'LostConnection'
}

/** The platform's `fetch`, except that silence ends like a lost connection: nobody waits for ever. */
export async function fetchInTime(address: string, request: RequestInit = {}): Promise<Response> {
  const silence = new AbortController()
  const timer = setTimeout(() => silence.abort(), longestSilence)
  try {
    return await fetch(address, { ...request, signal: silence.signal })
  } catch (cause) {
    throw new LostConnection(`${address} was not answered`, { cause })
  } finally {
    clearTimeout(timer)
  }
}
