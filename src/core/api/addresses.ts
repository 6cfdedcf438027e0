import { settings } from '@/core/settings'

/**
 * Encodes one segment of a path. Throws if it is empty, "." or a path with "..", so that a value from the address bar
 * or from a record can't lead the request elsewhere, not even if a server on the way decodes slashes.
 */
function encodeSegment(value: string | number) {
  const segment = String(value)
  if (/^\.?$|(^|[/\\])\.\.([/\\]|$)/.test(segment)) throw new Error(segment)
  return encodeURIComponent(segment)
}

const join = (base: string, segments: (string | number)[]) => [base, ...segments.map(encodeSegment)].join('/')

/** The API address of a resource: `apiAddress('vps', 12, 'backups')`. */
export const apiAddress = (...segments: (string | number)[]) => join(settings.apiBaseUrl, segments)

/** The address of one of the provider's older pages: `panelAddress('pdf.php')`. */
export const panelAddress = (...segments: (string | number)[]) => join(settings.panelUrl, segments)

/** Returns an address from outside if it is safe to open (http or https), else undefined. */
export function webAddress(address: unknown): string | undefined {
  if (typeof address !== 'string') return undefined
  return /^https?:\/\//i.test(address.trim()) ? address.trim() : undefined
}
