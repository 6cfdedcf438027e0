import { isRefusal } from './answers'
import { failureOf } from './failures'
import { fetchInTime } from './fetchInTime'
import { changing } from './newestLoad'

/** The portal serves its own page at every address of its host that nobody else answers. */
export const isPortalPage = (text: string) => /<div id="app"/.test(text)

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

/**
 * Asks a page of the provider on the portal's own host, outside the API; with a value, it is posted. The answer is read
 * only for a refusal, but the portal's own page in its place means that the request has reached nobody.
 */
export async function requestPanelPage(address: string, value?: object): Promise<void> {
  const method = value ? 'POST' : 'GET'
  console.info(`sending a ${method} request to ${address}`)
  const ask = () =>
    fetchInTime(address, {
      method,
      headers: {
        Accept: 'application/json, */*;q=0.5',
        ...(value && { 'Content-Type': 'application/json' }),
      },
      body: value ? JSON.stringify(value) : null,
    })
  const response = await changing(ask)
  const text = await response.text()
  if (isPortalPage(text)) throw new Error(`${address} was not answered`)

  const answer = parse(text)
  if (!response.ok || isRefusal(answer)) throw failureOf(response, answer)
}
