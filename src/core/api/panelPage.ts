import { translator } from '@/core/messages/translator'
import { isRefusal } from './answers'
import { failureOf } from './failures'
import { fetchInTime } from './fetchInTime'
import { changing } from './newestLoad'

/** The portal serves its own page at every address of its host that nobody else answers. */
export const isPortalPage = (text: string) => /<div id="app"/.test(text)

/** Whoever isn't signed in at the panel any more is asked to, whatever he wanted there. Other pages let him sign out. */
const isSignInPage = (text: string) => /type=["']?password/i.test(text) && !/(log|sign)[ -]?out/i.test(text)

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
      // The portal's page at the same address may be kept there.
      cache: 'no-store',
      headers: {
        Accept: 'application/json, */*;q=0.5',
        ...(value && { 'Content-Type': 'application/json' }),
      },
      body: value ? JSON.stringify(value) : null,
    })
  const response = await changing(ask)
  const text = await response.text()
  if (isPortalPage(text)) throw new Error(`${address} was not answered`)
  if (isSignInPage(text))
    throw failureOf(response, { text: translator.global.t('portal.failures.sessionEnded') })

  const answer = parse(text)
  if (!response.ok || isRefusal(answer)) throw failureOf(response, answer)
}
