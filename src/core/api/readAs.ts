import { isExplained, isNo, isRecord, isYes, refuseAnswer } from './answers'

/*
 * An answer is read where it arrives, after an example; its type is `Read<typeof example>`:
 *
 *     apiClient.get(address, [{ id: must(0), name: '', isOpen: true, ips: [''], price: maybe(0) }])
 *
 * Every value becomes of the example's kind. One that is missing or unreadable becomes the example's own, and a list
 * empty; entries of a list that can't be read are left out. Fields that the example doesn't name are dropped.
 *
 * What goes back to the provider is no such value: it is read as `anything`, and sent as it came.
 */

/** A reading of its own. It yields nothing for what it can't read, and its empty value for `undefined`. */
export interface Reader<Value> {
  (value: unknown): Value | undefined
  readonly reads?: [Value]
}

/** What is read after an example. */
export type Read<Example> = Example extends { readonly reads?: [infer Value] } & ((value: unknown) => unknown)
  ? Value
  : Example extends (infer Entry)[]
    ? Read<Entry>[]
    : Example extends object
      ? { [Field in keyof Example]: Read<Example[Field]> }
      : Example

export const readBy = <Value>(read: (value: unknown) => Value | undefined): Reader<Value> => read

const isMissing = (value: unknown) => value === undefined || value === null

/** What a record is useless without, such as its id: then the whole record counts as missing. */
export const must = <Example>(example: Example) =>
  readBy((value): Exclude<Read<Example>, undefined> => {
    const read = isMissing(value) ? undefined : take(example, value)
    return (read ?? refuseAnswer(null)) as Exclude<Read<Example>, undefined>
  })

/** May be missing, and the screen has to know. */
export const maybe = <Example>(example: Example) =>
  readBy<Read<Example> | undefined>(value =>
    isMissing(value) ? undefined : attempt(() => take(example, value)),
  )

/** One of some words, however it is capitalized; nothing where another one stands. */
export const oneOf = <Word extends string>(...words: Word[]) =>
  readBy<Word | undefined>(value => words.find(word => word === String(value).toLowerCase()))

/** Whatever comes. */
export const anything = readBy<unknown>(value => value)

/** An answer that may also be empty. */
export const orEmpty = <Value>(example: Value) => readBy(value => readAnswer(example, value ?? {}))

/** What came back when something was done. All that is no refusal says so, also words alone, or nothing. */
export const afterYes = <Value>(example: Value) => readBy(answer => readAs(example, answer))

/** A record that comes as a JSON text, or as itself. */
export const fromJson = <Value>(example: Value) =>
  readBy(value =>
    readAs(example, typeof value === 'string' ? attempt(() => JSON.parse(value) as unknown) : value),
  )

/** A list in which every place counts, such as a chart's values: what can't be read leaves the example's own there. */
export const inOrder = <Value>(example: Value) =>
  readBy((value = []): Read<Value>[] | undefined => entriesOf(value)?.map(entry => readAs(example, entry)))

/** Values by their names, which the provider chooses. A name without a value keeps its place. */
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

/** Takes what can be read; a state begins as `readAs(example, {})`. */
export function readAs<Value>(example: Value, value: unknown): Read<Value> {
  const read = take(example, value)
  // `anything` may be null, and goes back as that.
  return read === undefined ? (emptyOf(example) as Read<Value>) : read
}

/** Whether words alone came, in place of all that was asked for. */
function isWordsAlone(example: unknown, answer: unknown) {
  if (!isRecord(answer) || !isExplained(answer) || !isNo(answer.success)) return false
  return Array.isArray(example) || (isRecord(example) && !Object.keys(example).some(field => field in answer))
}

/** Takes a whole answer, or throws what it says is wrong. */
export const readAnswer = <Value>(example: Value, answer: unknown) =>
  (isWordsAlone(example, answer) ? undefined : attempt(() => take(example, answer))) ?? refuseAnswer(answer)

/** What can be read of an answer that isn't whole, such as the order that a refusal hands back. */
export function readParts<Value extends object>(example: Value, answer: unknown) {
  const parts = isRecord(answer) ? answer : {}
  const fields: [string, unknown][] = Object.entries(example)
  const read = fields.map(([field, part]) => [field, attempt(() => take(part, parts[field]))])
  return Object.fromEntries(read.filter(([, part]) => part !== undefined)) as Partial<Read<Value>>
}

/** What a reading yields; nothing where the value lacks what it must have. */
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

/** PHP writes every empty record as an empty list. */
const isEmptyList = (value: unknown) => Array.isArray(value) && !value.length

/** Nothing where the value is missing or of another kind. */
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

/** Reads "12.00" and "1,495.00". */
function numberFrom(text: string) {
  const number = Number(/^-?[1-9]\d{0,2}(,\d{3})+(\.\d+)?$/.test(text) ? text.replaceAll(',', '') : text)
  return text && Number.isFinite(number) ? number : undefined
}

/** Some lists come as a record, under numbers or names, and one of a single value as that alone. */
function entriesOf(value: unknown) {
  if (typeof value === 'string' || typeof value === 'number') return value === '' ? [] : [value]
  return Array.isArray(value) || isRecord(value) ? Object.values<unknown>(value) : undefined
}

/** A list of which no entry can be read is none, and so is a table. */
function listFrom(example: unknown, value: unknown) {
  const entries = entriesOf(value)?.filter(entry => !isMissing(entry) && !isEmptyList(entry))
  const read = entries?.map(entry => attempt(() => take(example, entry))).filter(entry => entry !== undefined)
  return read?.length || !entries?.length ? read : undefined
}

const recordFrom = (example: Record<string, unknown>, value: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(example).map(([field, part]) => [field, readAs(part, value[field])]))
