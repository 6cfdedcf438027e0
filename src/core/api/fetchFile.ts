import { apiAddress } from './addresses'
import { apiClient } from './apiClient'
import { fetchInTime, LostConnection } from './fetchInTime'

/** The name that the provider gives a file, if it does. */
export const fileNameOf = (disposition: string | null) =>
  /filename="?([^";\r\n]+)/i.exec(disposition ?? '')?.[1]

/** A refusal or a notice of maintenance in a file's place, whatever its status says; no format begins like these. */
const isNotice = (beginning: string) => /^\s*(\{|null$|<!doctype html)/i.test(beginning)

/** A file on another host that lets no script of the portal read it. A link or a picture may still lead there. */
export class UnreachableFile extends Error {
  override name = 'UnreachableFile'
}

/** Browsers don't tell what may not be read from what was lost. Where the account answers, the connection is there. */
async function explain(failure: unknown, address: string): Promise<never> {
  const isElsewhere = new URL(address, location.href).origin !== location.origin
  if (!isElsewhere || !(failure instanceof LostConnection)) throw failure
  await apiClient.get(apiAddress('account'))
  throw new UnreachableFile(failure.message)
}

/** A file that the provider makes, such as a PDF or a picture. */
export async function fetchFile(address: string, request?: RequestInit) {
  const response = await fetchInTime(address, request).catch((failure: unknown) => explain(failure, address))
  const { headers, ok, status } = response
  const content = new Blob([await response.arrayBuffer()], { type: headers.get('Content-Type') ?? '' })
  if (!ok || isNotice(await content.slice(0, 100).text())) {
    // Whether the session has ended is for the account to tell.
    await apiClient.get(apiAddress('account'))
    throw new Error(`The answer is no file: ${status}`)
  }
  return { name: fileNameOf(headers.get('Content-Disposition')), content }
}
