import { translator } from '@/core/messages/translator'
import { isRefusal } from './answers'
import { failureOf } from './failures'
import { fetchInTime } from './fetchInTime'
import { changing } from './newestLoad'

/** Whether a page is the portal's own index.html, which the web server sends for every address it doesn't know. */
export const isPortalPage = (text: string) => /<div id="app"/.test(text)

/**
 * Whether a page is the panel's sign-in page, which it sends for any address once the session has expired. Other pages
 * may have a password field too, but they also have a log-out link.
 */
const isSignInPage = (text: string) => /type=["']?password/i.test(text) && !/(log|sign)[ -]?out/i.test(text)

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

/**
 * Requests a page of the provider's panel, which is on the portal's host but outside the API. Sends a POST if a value
 * is given. Rejects if the panel refuses the request. Also rejects if the portal's own page comes back, because then
 * the request never reached the panel.
 */
export async function requestPanelPage(address: string, value?: object): Promise<void> {
  const method = value ? 'POST' : 'GET'
  console.info(`sending a ${method} request to ${address}`)
  const ask = () =>
    fetchInTime(address, {
      method,
      // The browser may have cached the portal's own page, which has the same address.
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
