/** Texts that are right although a rule says otherwise: by language (or all) and key, the beginning of the fault. */
const exceptions: Record<string, string | undefined> = {
  // "No." is an abbreviation; other languages begin with a sign.
  '* quickservers.order.qsNo': 'ends with',
}

export const exceptionOf = (language: string, key: string, fault: string) => {
  const allowed = exceptions[`${language} ${key}`] ?? exceptions[`* ${key}`]
  return allowed !== undefined && fault.startsWith(allowed)
}

/** New texts that are still to be translated, by key or a part of it, such as a module: they show in English until then. */
export const untranslated: string[] = []

/** Languages whose catalogs hold further keys, which no screen asks for yet. */
export const withFurtherKeys = ['bg', 'he', 'hi', 'it']

/** Languages with an older set of keys; what they lack shows in English. */
export const withOlderKeys = ['st', 'su']
