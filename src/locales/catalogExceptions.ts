/** Texts that are right although a rule says otherwise: by language (or all) and key, the beginning of the fault. */
const exceptions: Record<string, string | undefined> = {
  // "No." is an abbreviation; other languages begin with a sign.
  '* quickservers.order.qsNo': 'ends with',
}

export const exceptionOf = (language: string, key: string, fault: string) => {
  const allowed = exceptions[`${language} ${key}`] ?? exceptions[`* ${key}`]
  return allowed !== undefined && fault.startsWith(allowed)
}

/** The keys of a language's catalogs, which are those of the English ones nearly everywhere. */
export const keysOf = (_language: string, english: string[]) => english
