import { currentLocale } from '@/core/messages/translator'

const units = [
  { unit: 'day', sign: 'd', seconds: 86_400 },
  { unit: 'hour', sign: 'h', seconds: 3600 },
  { unit: 'minute', sign: 'm', seconds: 60 },
  { unit: 'second', sign: 's', seconds: 1 },
] as const

/**
 * Returns how long ago a Unix timestamp (in seconds) was, such as "2h ago". A timestamp in the future counts as now,
 * because the customer's clock may be slow.
 */
export function relativeAge(moment: number): string {
  const age = Math.max(0, Math.floor((Date.now() - moment * 1000) / 1000))
  const { unit, sign, seconds } = units.find(each => age >= each.seconds) ?? units[3]
  const count = Math.floor(age / seconds)
  const locale = currentLocale()
  if (locale === 'en') return `${count}${sign} ago`
  // Latin digits, like the portal's other numbers.
  return new Intl.RelativeTimeFormat([`${locale}-u-nu-latn`, 'en'], { style: 'short' }).format(-count, unit)
}
