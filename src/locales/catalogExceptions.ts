/** Texts that are right although a rule says otherwise: by language and key, the beginning of the fault. */
const exceptions: Record<string, string | undefined> = {}

export const exceptionOf = (language: string, key: string, fault: string) => {
  const allowed = exceptions[`${language} ${key}`]
  return allowed !== undefined && fault.startsWith(allowed)
}

/** The keys of a language's catalogs, which are those of the English ones nearly everywhere. */
export const keysOf = (_language: string, english: string[]) => english
