export const defaultLocale = 'en'

export const supportedLocales =
  `en af am ar az be bg bn bs ca ceb ckb co cs cy da de el eo es et eu fa fi fr fy ga gd gl gu ha haw he hi hmn hr
  ht hu hy id ig is it ja ka kk km kn ko ky la lb lo lt lv mg mi mk ml mn mr ms mt my ne nl no ny pa pl ps pt ro ru
  sd si sk sl sm sn so sq sr st su sv sw ta te tg th tl tr uk ur uz vi xh yi yo zh zu`.split(/\s+/)

const rightToLeft = ['ar', 'he', 'fa', 'ur', 'ps', 'sd', 'ckb', 'yi']

export const directionOf = (locale: string) => (rightToLeft.includes(locale) ? 'rtl' : 'ltr')

export const normalizeLocale = (code: string) => code.trim().toLowerCase().replaceAll('_', '-')

/** Returns the supported locale for a code: the code itself, or else its language, such as `pt` for `pt-BR`. */
export function matchLocale(code: string): string | undefined {
  const locale = normalizeLocale(code)
  return [locale, locale.split('-')[0] ?? ''].find(candidate => supportedLocales.includes(candidate))
}

export const firstSupportedLocale = (codes: readonly string[]) =>
  codes.map(matchLocale).find(locale => locale !== undefined) ?? defaultLocale

export function browserLocales(): readonly string[] {
  if (typeof navigator === 'undefined') return [defaultLocale]
  const preferred = navigator.languages.length ? navigator.languages : [navigator.language]
  return preferred.filter(Boolean)
}

/** Returns the locale for an account's language setting. If that is "auto" or empty, the browser's languages decide. */
export function resolveLocale(setting?: string | null): string {
  const wanted = setting?.trim() ?? ''
  if (!wanted || wanted.toLowerCase() === 'auto') return firstSupportedLocale(browserLocales())
  return matchLocale(wanted) ?? defaultLocale
}
