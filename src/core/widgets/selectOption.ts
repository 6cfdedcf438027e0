export interface SelectOption {
  value: string
  label: string
}

/** Without case and accents, as people type when they search. */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()

/** The options whose label holds a text; first those that begin with it. */
export function findOptions(options: SelectOption[], text: string): SelectOption[] {
  const wanted = plain(text.trim())
  const found = options.filter(({ label }) => plain(label).includes(wanted))
  const begins = ({ label }: SelectOption) => plain(label).startsWith(wanted)
  return [...found.filter(begins), ...found.filter(option => !begins(option))]
}
