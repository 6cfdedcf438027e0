import { supportedLocales } from '@/core/messages/locales'
import type { SelectOption } from '@/core/widgets/selectOption'

const letters = Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ')
/** Codes that platforms name, of groups of countries, parts of one, and countries that are no more. */
const noCountries =
  `AC CP CQ DG EA EU EZ IC QO TA UN XA XB ZZ AN BU CS DD DY FX HV NH RH SU TP UK VD YD YU ZR`.split(' ')

/** The platform knows the names of countries but has no list of them; so every code is tried. */
const countryCodes = letters
  .flatMap(first => letters.map(second => first + second))
  .filter(code => !noCountries.includes(code))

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

/** Some browsers list these cities by an older name only. */
const renamedZones =
  `Africa/Asmara America/Atikokan America/Nuuk Asia/Ho_Chi_Minh Asia/Kathmandu Asia/Kolkata Asia/Yangon
  Atlantic/Faroe Europe/Kyiv Pacific/Chuuk Pacific/Kanton Pacific/Pohnpei`.split(/\s+/)

/** Browsers leave UTC out of their list of zones, and most servers run on it. */
export const timeZones = (): SelectOption[] =>
  [...new Set(['UTC', ...[...renamedZones, ...Intl.supportedValuesOf('timeZone')].sort()])].map(value => ({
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

/** The currencies of the countries, and the one that the account has. */
export const currencies = (byCountry: Record<string, string>, present: string): SelectOption[] =>
  [...new Set(['USD', present, ...Object.values(byCountry)])]
    .filter(Boolean)
    .sort()
    .map(value => ({ value, label: value }))
