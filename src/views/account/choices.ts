import { supportedLocales } from '@/core/messages/locales'
import type { SelectOption } from '@/core/widgets/selectOption'

const letters = Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ')
/** Codes that the platform names though they are no countries. */
const noCountries = ['EU', 'EZ', 'QO', 'UN', 'XA', 'XB', 'ZZ']

/** The platform knows the names of countries but has no list of them; so every code is tried. */
const countryCodes = letters
  .flatMap(first => letters.map(second => first + second))
  .filter(code => !noCountries.includes(code) && new Intl.Locale(`und-${code}`).region === code)

const byLabel = (a: SelectOption, b: SelectOption) => a.label.localeCompare(b.label)

export function countries(locale: string): SelectOption[] {
  const names = new Intl.DisplayNames([locale, 'en'], { type: 'region', fallback: 'none' })
  return countryCodes
    .flatMap(value => ({ value, label: names.of(value) ?? '' }))
    .filter(({ label }) => label)
    .sort(byLabel)
}

export const timeZones = (): SelectOption[] =>
  Intl.supportedValuesOf('timeZone').map(value => ({ value, label: value.replaceAll('_', ' ') }))

/** Every language in its own name. */
export const languages = (): SelectOption[] =>
  supportedLocales
    .map(value => ({ value, label: new Intl.DisplayNames([value], { type: 'language' }).of(value) ?? value }))
    .sort(byLabel)

export const currencies = (byCountry: Record<string, string>): SelectOption[] =>
  [...new Set(['USD', ...Object.values(byCountry)])].sort().map(value => ({ value, label: value }))
