/** A delegation signer record, as the registry holds it. */
export const dsRecord = { digestType: '', algorithm: '', keyTag: '', digest: '' }

/** One of the records that are added at once, as it is typed. */
export interface DnssecSlot {
  digestType: string
  algorithm: string
  keyTag: number | ''
  digest: string
  importText: string
}

/** By the numbers that the DNSSEC registries give them. */
export const digestTypes = { 1: 'SHA-1', 2: 'SHA-256', 3: 'GOST', 4: 'SHA-384' }
export const algorithms = { 8: 'RSA/SHA-256', 13: 'ECDSA P-256', 14: 'ECDSA P-384' }

/** What a list offers. An imported number that it lacks stands there as it is. */
export const choicesOf = (texts: Record<string, string>, chosen: string, prompt: string) => [
  { value: '', label: prompt },
  ...Object.entries({ [chosen]: chosen, ...texts })
    .filter(([value]) => value)
    .map(([value, label]) => ({ value, label })),
]

const lengths: Record<string, number | undefined> = { 1: 40, 2: 64, 3: 64, 4: 96 }
/** How many characters a digest can have; the longest fits until its type is known. */
export const maxDigest = (digestType: string) => lengths[digestType] ?? 96

const slot = (changes: Partial<DnssecSlot> = {}): DnssecSlot => ({
  digestType: '',
  algorithm: '',
  keyTag: '',
  digest: '',
  importText: '',
  ...changes,
})
export const newSlots = () => [slot({ digestType: '2', algorithm: '8' }), slot(), slot()]

/**
 * The values of a DS line, as a zone file writes it; nothing where the text holds none. Some tools print a digest in two
 * blocks, and half of one would cut the domain off.
 */
export function readDsLine(text: string): Omit<DnssecSlot, 'importText'> | undefined {
  const [, keyTag, algorithm = '', digestType = '', first = '', second = ''] =
    /\sDS\s+(\d+)\s+(\d+)\s+(\d+)\s+([\da-fA-F]+)(?:[^\S\n]+([\da-fA-F]+))?/.exec(text) ?? []
  if (keyTag === undefined) return undefined
  const isWhole = first.length + second.length === lengths[digestType]
  return { keyTag: Number(keyTag), algorithm, digestType, digest: isWhole ? first + second : first }
}

/** What a record still needs once anything is typed, also a line to import; the key tag may be left out. */
export const missingOf = (typed: DnssecSlot) =>
  typed.digest || typed.keyTag !== '' || typed.importText
    ? (['digestType', 'algorithm', 'digest'] as const).filter(field => !typed[field])
    : []

const isComplete = ({ digestType, algorithm, digest }: DnssecSlot) =>
  Boolean(digestType && algorithm && digest)

/** The complete records, as the registry takes them: a list for each field. */
export function recordLists(slots: DnssecSlot[]) {
  const complete = slots.filter(isComplete)
  return {
    algorithm: complete.map(({ algorithm }) => algorithm),
    digest_type: complete.map(({ digestType }) => digestType),
    key_tag: complete.map(({ keyTag }) => keyTag),
    digest: complete.map(({ digest }) => digest),
  }
}
