import { settings } from '@/core/settings'

/**
 * One segment of a path, so that no value from an address or a record can lead a request elsewhere, also where a server on
 * the way takes an encoded slash for one.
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

/** An address that came from outside, when it is one that a browser may follow; else nothing. */
export function webAddress(address: unknown): string | undefined {
  if (typeof address !== 'string') return undefined
  return /^https?:\/\//i.test(address.trim()) ? address.trim() : undefined
}
