/** A DS (delegation signer) record, as the registry stores it. */
export const dsRecord = { digestType: '', algorithm: '', keyTag: '', digest: '' }

/** The form's values for one new DS record. */
export interface DnssecSlot {
  digestType: string
  algorithm: string
  keyTag: number | ''
  digest: string
  importText: string
}

/** Names by the numbers that IANA has assigned for DNSSEC. */
export const digestTypes = { 1: 'SHA-1', 2: 'SHA-256', 3: 'GOST', 4: 'SHA-384' }
export const algorithms = { 8: 'RSA/SHA-256', 13: 'ECDSA P-256', 14: 'ECDSA P-384' }

/** Returns the options of a select. An imported number that `texts` doesn't have is listed as it is. */
export const choicesOf = (texts: Record<string, string>, chosen: string, prompt: string) => [
  { value: '', label: prompt },
  ...Object.entries({ [chosen]: chosen, ...texts })
    .filter(([value]) => value)
    .map(([value, label]) => ({ value, label })),
]

const lengths: Record<string, number | undefined> = { 1: 40, 2: 64, 3: 64, 4: 96 }
/** Returns the length of a digest of this type. While the type is unknown, this is the longest possible length. */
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
 * Reads a DS record from a line of a zone file, or returns `undefined` if the text has none. Some tools print a digest
 * in two blocks. These are joined if their total length is right: half a digest would make the domain unreachable.
 */
export function readDsLine(text: string): Omit<DnssecSlot, 'importText'> | undefined {
  const [, keyTag, algorithm = '', digestType = '', first = '', second = ''] =
    /\sDS\s+(\d+)\s+(\d+)\s+(\d+)\s+([\da-fA-F]+)(?:[^\S\n]+([\da-fA-F]+))?/.exec(text) ?? []
  if (keyTag === undefined) return undefined
  const isWhole = first.length + second.length === lengths[digestType]
  return { keyTag: Number(keyTag), algorithm, digestType, digest: isWhole ? first + second : first }
}

/**
 * Returns the missing fields of a record in which the customer has typed a digest, a key tag or a line to import. The
 * key tag itself is optional.
 */
export const missingOf = (typed: DnssecSlot) =>
  typed.digest || typed.keyTag !== '' || typed.importText
    ? (['digestType', 'algorithm', 'digest'] as const).filter(field => !typed[field])
    : []

const isComplete = ({ digestType, algorithm, digest }: DnssecSlot) =>
  Boolean(digestType && algorithm && digest)

/** Converts the complete records to the registry's format: one list per field. */
export function recordLists(slots: DnssecSlot[]) {
  const complete = slots.filter(isComplete)
  return {
    algorithm: complete.map(({ algorithm }) => algorithm),
    digest_type: complete.map(({ digestType }) => digestType),
    key_tag: complete.map(({ keyTag }) => keyTag),
    digest: complete.map(({ digest }) => digest),
  }
}
