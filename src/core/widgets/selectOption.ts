export interface SelectOption {
  value: string
  label: string
}

/** Removes case and accents, which people often leave out when they search. */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()

/** Returns the options whose label contains a text. Labels that begin with it come first. */
export function findOptions(options: SelectOption[], text: string): SelectOption[] {
  const wanted = plain(text.trim())
  const found = options.filter(({ label }) => plain(label).includes(wanted))
  const begins = ({ label }: SelectOption) => plain(label).startsWith(wanted)
  return [...found.filter(begins), ...found.filter(option => !begins(option))]
}
