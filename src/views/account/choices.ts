import { supportedLocales } from '@/core/messages/locales'
import type { SelectOption } from '@/core/widgets/selectOption'

const letters = Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ')
/** Codes that `Intl` can name but that are no countries: groups, parts of countries, and former countries. */
const noCountries =
  `AC CP CQ DG EA EU EZ IC QO TA UN XA XB ZZ AN BU CS DD DY FX HV NH RH SU TP UK VD YD YU ZR`.split(' ')

/** Every possible code, because `Intl` can name countries but not list them. */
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

/** Time zones that some browsers list only under an older name. */
const renamedZones =
  `Africa/Asmara America/Atikokan America/Nuuk Asia/Ho_Chi_Minh Asia/Kathmandu Asia/Kolkata Asia/Yangon
  Atlantic/Faroe Europe/Kyiv Pacific/Chuuk Pacific/Kanton Pacific/Pohnpei`.split(/\s+/)

/** Returns all time zones. UTC is added because browsers don't list it, although most servers run on it. */
export const timeZones = (): SelectOption[] =>
  [...new Set(['UTC', ...[...renamedZones, ...Intl.supportedValuesOf('timeZone')].sort()])].map(value => ({
    value,
    label: value.replaceAll('_', ' '),
  }))

/** Returns every supported language under its own name, such as "Deutsch". */
export const languages = (): SelectOption[] =>
  sortByLabel(
    supportedLocales.map(value => ({
      value,
      label: new Intl.DisplayNames([value], { type: 'language' }).of(value) ?? value,
    })),
  )

/** Returns US dollars, the countries' currencies and the account's current one, without duplicates. */
export const currencies = (byCountry: Record<string, string>, present: string): SelectOption[] =>
  [...new Set(['USD', present, ...Object.values(byCountry)])]
    .filter(Boolean)
    .sort()
    .map(value => ({ value, label: value }))
