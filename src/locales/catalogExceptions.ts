/**
 * Texts that are correct although `catalogs.test.ts` finds a fault in them. The key is the language (`*` for all) and
 * the text's key. The value is the beginning of the reported fault.
 */
const exceptions: Record<string, string | undefined> = {
  // In English, this text ends with the abbreviation "NO."; other languages use a sign or a word.
  '* quickservers.order.qsNo': 'ends with',
}

export const exceptionOf = (language: string, key: string, fault: string) => {
  const allowed = exceptions[`${language} ${key}`] ?? exceptions[`* ${key}`]
  return allowed !== undefined && fault.startsWith(allowed)
}

/** New texts that are still only in English. Contains keys, or parts of keys such as a module's name. */
export const untranslated: string[] = []

/** Languages whose catalogs have additional keys, which no screen uses yet. */
export const withFurtherKeys = ['bg', 'he', 'hi', 'it']

/** Languages with an older set of keys. Texts that they lack are shown in English. */
export const withOlderKeys = ['st', 'su']
