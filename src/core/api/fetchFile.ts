import { apiAddress } from './addresses'
import { apiClient } from './apiClient'
import { fetchInTime, LostConnection } from './fetchInTime'

/** Returns the file name in a `Content-Disposition` header, if there is one. */
export const fileNameOf = (disposition: string | null) =>
  /filename="?([^";\r\n]+)/i.exec(disposition ?? '')?.[1]

/**
 * Whether the content is a refusal or a maintenance notice in place of the file, which may come with status 200. None
 * of the provider's files begins like these.
 */
const isNotice = (beginning: string) => /^\s*(\{|null$|<!doctype html)/i.test(beginning)

/** The file is on another host, whose CORS headers don't let scripts read it. Links and images still work. */
export class UnreachableFile extends Error {
  override name = 'UnreachableFile'
}

/**
 * Rejects with `UnreachableFile` if CORS has blocked the file. Browsers report that like a lost connection. To tell
 * them apart, this requests the account: if it loads, the connection is fine.
 */
async function explain(failure: unknown, address: string): Promise<never> {
  const isElsewhere = new URL(address, location.href).origin !== location.origin
  if (!isElsewhere || !(failure instanceof LostConnection)) throw failure
  await apiClient.get(apiAddress('account'))
  throw new UnreachableFile(failure.message)
}

/** Downloads a file from the provider, such as a PDF or an image. */
export async function fetchFile(address: string, request?: RequestInit) {
  const response = await fetchInTime(address, request).catch((failure: unknown) => explain(failure, address))
  const { headers, ok, status } = response
  const content = new Blob([await response.arrayBuffer()], { type: headers.get('Content-Type') ?? '' })
  if (!ok || isNotice(await content.slice(0, 100).text())) {
    // The session may have expired. In that case this request ends it and opens the sign-in screen.
    await apiClient.get(apiAddress('account'))
    throw new Error(`The answer is no file: ${status}`)
  }
  return { name: fileNameOf(headers.get('Content-Disposition')), content }
}
