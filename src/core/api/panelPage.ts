import { fetchInTime } from './fetchInTime'

/** The portal serves its own page at every address of its host that nobody else answers. */
const isPortalPage = (text: string) => /<div id="app"/.test(text)

/**
 * Asks a page of the provider on the portal's own host, outside the API. Its answer is not read, but the portal's own
 * page in its place means that the request has reached nobody.
 */
export async function requestPanelPage(address: string): Promise<void> {
  console.info(`sending a GET request to ${address}`)
  const response = await fetchInTime(address, { headers: { Accept: 'application/json, */*;q=0.5' } })
  const text = await response.text()
  if (response.ok && !isPortalPage(text)) return

  const isJson = response.headers.get('Content-Type')?.includes('application/json')
  throw isJson ? (JSON.parse(text) as unknown) : new Error(`${address} was not answered`)
}
