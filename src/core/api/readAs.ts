import { isExplained, isNo, isRecord, isYes, refuseAnswer } from './answers'

/*
 * Every answer of the provider is converted to the shape of an example as soon as it arrives. The result has the type
 * `Read<typeof example>`:
 *
 *     apiClient.get(address, [{ id: must(0), name: '', isOpen: true, ips: [''], price: maybe(0) }])
 *
 * Every value is converted to the type that it has in the example. A missing or unreadable value is replaced with the
 * example's, and a list with an empty one. Unreadable entries of a list and fields that the example lacks are left out.
 *
 * Use `anything` for values that are sent back to the provider, so that they stay as they came.
 */

/** A custom conversion. Returns undefined for an unreadable value, and the default value for `undefined`. */
export interface Reader<Value> {
  (value: unknown): Value | undefined
  readonly reads?: [Value]
}

/** The type that a value has after its conversion by an example. */
export type Read<Example> = Example extends { readonly reads?: [infer Value] } & ((value: unknown) => unknown)
  ? Value
  : Example extends (infer Entry)[]
    ? Read<Entry>[]
    : Example extends object
      ? { [Field in keyof Example]: Read<Example[Field]> }
      : Example

export const readBy = <Value>(read: (value: unknown) => Value | undefined): Reader<Value> => read

const isMissing = (value: unknown) => value === undefined || value === null

/** A required value, such as an id. Without it, the whole record counts as missing. */
export const must = <Example>(example: Example) =>
  readBy((value): Exclude<Read<Example>, undefined> => {
    const read = isMissing(value) ? undefined : take(example, value)
    return (read ?? refuseAnswer(null)) as Exclude<Read<Example>, undefined>
  })

/** A value whose absence matters to a screen, such as a price. If missing, it is undefined, not the example's value. */
export const maybe = <Example>(example: Example) =>
  readBy<Read<Example> | undefined>(value =>
    isMissing(value) ? undefined : attempt(() => take(example, value)),
  )

/** One of the given lower-case words, however it is capitalized. Undefined for any other value. */
export const oneOf = <Word extends string>(...words: Word[]) =>
  readBy<Word | undefined>(value => words.find(word => word === String(value).toLowerCase()))

/** Any value, unchanged. */
export const anything = readBy<unknown>(value => value)

/** An answer that may be null, which counts as an empty record or list. */
export const orEmpty = <Value>(example: Value) => readBy(value => readAnswer(example, value ?? {}))

/** The answer to an action. Anything but a refusal means success, even a mere message or an empty answer. */
export const afterYes = <Value>(example: Value) => readBy(answer => readAs(example, answer))

/** A record that the provider sends either as a JSON string or as a record. */
export const fromJson = <Value>(example: Value) =>
  readBy(value =>
    readAs(example, typeof value === 'string' ? attempt(() => JSON.parse(value) as unknown) : value),
  )

/** A list whose positions matter, such as a chart's values. Unreadable entries become the example's value. */
export const inOrder = <Value>(example: Value) =>
  readBy((value = []): Read<Value>[] | undefined => entriesOf(value)?.map(entry => readAs(example, entry)))

/** A record whose keys are chosen by the provider. A key without a value gets the example's value. */
export const tableOf = <Value>(example: Value) =>
  readBy((value = {}): Record<string, Read<Value>> | undefined => {
    if (typeof value !== 'object' || !value) return undefined
    const readEntry = (entry: unknown) =>
      attempt(() => {
        const read = take(example, entry)
        return read === undefined && isMissing(entry) ? readAs(example, undefined) : read
      })
    const entries = Object.entries(value)
    const read = entries.map(([name, entry]) => [name, readEntry(entry)] as const)
    const readable = read.filter((entry): entry is [string, Read<Value>] => entry[1] !== undefined)
    return readable.length || !entries.length ? Object.fromEntries(readable) : undefined
  })

/** Converts a value, with defaults for everything unreadable. `readAs(example, {})` gives a store's initial state. */
export function readAs<Value>(example: Value, value: unknown): Read<Value> {
  const read = take(example, value)
  // Not `??`, since `anything` may be null and must stay so.
  return read === undefined ? (emptyOf(example) as Read<Value>) : read
}

/** Whether an answer is only a message, with neither a positive `success` nor any requested field. */
function isWordsAlone(example: unknown, answer: unknown) {
  if (!isRecord(answer) || !isExplained(answer) || !isNo(answer.success)) return false
  return Array.isArray(example) || (isRecord(example) && !Object.keys(example).some(field => field in answer))
}

/** Converts a whole answer. Throws if it is unreadable or only a message (see `refuseAnswer`). */
export const readAnswer = <Value>(example: Value, answer: unknown) =>
  (isWordsAlone(example, answer) ? undefined : attempt(() => take(example, answer))) ?? refuseAnswer(answer)

/** Converts the readable fields of an incomplete answer, such as the order that comes with a refusal. */
export function readParts<Value extends object>(example: Value, answer: unknown) {
  const parts = isRecord(answer) ? answer : {}
  const fields: [string, unknown][] = Object.entries(example)
  const read = fields.map(([field, part]) => [field, attempt(() => take(part, parts[field]))])
  return Object.fromEntries(read.filter(([, part]) => part !== undefined)) as Partial<Read<Value>>
}

/** Returns undefined if `read` throws, as it does when a `must` value is missing. */
function attempt<Value>(read: () => Value) {
  try {
    return read()
  } catch {
    return undefined
  }
}

function emptyOf(example: unknown): unknown {
  if (typeof example === 'function') return (example as Reader<unknown>)(undefined)
  if (Array.isArray(example)) return []
  return isRecord(example) ? recordFrom(example, {}) : example
}

/** PHP serializes an empty record as an empty list. */
const isEmptyList = (value: unknown) => Array.isArray(value) && !value.length

/** Converts a value. Returns undefined if it is missing or has another type. */
function take<Value>(example: Value, value: unknown): Read<Value> | undefined
function take(example: unknown, value: unknown): unknown {
  if (typeof example === 'function') return (example as Reader<unknown>)(value)
  if (isMissing(value)) return undefined
  if (typeof example === 'boolean') return isYes(value) || Number(value) > 0
  if (Array.isArray(example)) return listFrom(example[0], value)
  if (isRecord(example)) {
    const fields = isEmptyList(value) ? {} : value
    return isRecord(fields) ? recordFrom(example, fields) : undefined
  }
  if (typeof value !== 'string' && typeof value !== 'number') return undefined
  return typeof example === 'number' ? numberFrom(String(value).trim()) : String(value)
}

/** Parses "12.00" and "1,495.00". */
function numberFrom(text: string) {
  const number = Number(/^-?[1-9]\d{0,2}(,\d{3})+(\.\d+)?$/.test(text) ? text.replaceAll(',', '') : text)
  return text && Number.isFinite(number) ? number : undefined
}

/** Returns a list's entries. The provider sends some lists as records, and some with one entry as just that entry. */
function entriesOf(value: unknown) {
  if (typeof value === 'string' || typeof value === 'number') return value === '' ? [] : [value]
  return Array.isArray(value) || isRecord(value) ? Object.values<unknown>(value) : undefined
}

/** Converts a list. Returns undefined if it has entries but none is readable, as `tableOf` does. */
function listFrom(example: unknown, value: unknown) {
  const entries = entriesOf(value)?.filter(entry => !isMissing(entry) && !isEmptyList(entry))
  const read = entries?.map(entry => attempt(() => take(example, entry))).filter(entry => entry !== undefined)
  return read?.length || !entries?.length ? read : undefined
}

const recordFrom = (example: Record<string, unknown>, value: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(example).map(([field, part]) => [field, readAs(part, value[field])]))
