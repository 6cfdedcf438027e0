import { supportedLocales } from '@/core/messages/locales'
import type { SelectOption } from '@/core/widgets/selectOption'

const letters = Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ')
/** Codes that the platform names, of groups of countries and of parts of one. */
const noCountries = ['AC', 'CP', 'CQ', 'DG', 'EA', 'EU', 'EZ', 'IC', 'QO', 'TA', 'UN', 'XA', 'XB', 'ZZ']

/** The platform knows the names of countries but has no list of them; so every code is tried. */
const countryCodes = letters
  .flatMap(first => letters.map(second => first + second))
  .filter(code => !noCountries.includes(code) && new Intl.Locale(`und-${code}`).region === code)

function sortByLabel(options: SelectOption[], locale?: string) {
  const { compare } = new Intl.Collator(locale)
  return options.sort((a, b) => compare(a.label, b.label))
}

export function countries(locale: string): SelectOption[] {
  const names = new Intl.DisplayNames([locale, 'en'], { type: 'region', fallback: 'none' })
  const named = countryCodes.flatMap(value => {
    const label = names.of(value)
    return label ? { value, label } : []
  })
  return sortByLabel(named, locale)
}

/** Browsers leave UTC out of their list of zones, and most servers run on it. */
export const timeZones = (): SelectOption[] =>
  [...new Set(['UTC', ...Intl.supportedValuesOf('timeZone')])].map(value => ({
    value,
    label: value.replaceAll('_', ' '),
  }))

/** Every language in its own name. */
export const languages = (): SelectOption[] =>
  sortByLabel(
    supportedLocales.map(value => ({
      value,
      label: new Intl.DisplayNames([value], { type: 'language' }).of(value) ?? value,
    })),
  )

export const currencies = (byCountry: Record<string, string>): SelectOption[] =>
  [...new Set(['USD', ...Object.values(byCountry)])].sort().map(value => ({ value, label: value }))
