import { isExplained, isRecord, isYes, refuseAnswer, UnreadableAnswer } from './answers'

/*
 * An answer is read where it arrives, after an example, which is its type too:
 *
 *     apiClient.get(address, [{ id: must(0), name: '', isOpen: true, ips: [''], price: maybe(0) }])
 *
 * Every value becomes of the example's kind. One that is missing or unreadable becomes the example's own, and a list
 * empty; entries of a list that can't be read are left out. Fields that the example doesn't name are dropped.
 */

type Reader<Value> = (value: unknown) => Value | undefined

/**
 * A reading of its own; in an example it has the type of what it reads. It yields nothing for what it can't read, and its
 * empty value for `undefined`.
 */
export const readBy = <Value>(read: Reader<Value>) => read as unknown as Value

const isMissing = (value: unknown) => value === undefined || value === null

/** Without it, such as a price, the whole record counts as missing. */
export const must = <Value>(example: Value | undefined) =>
  readBy((value): Value => {
    const read = isMissing(value) ? undefined : take(example, value)
    if (read === undefined) throw new UnreadableAnswer('The answer lacks what it must have')
    return read
  })

/** May be missing, and the screen has to know. */
export const maybe = <Value>(example: Value) =>
  readBy<Value | undefined>(value => (isMissing(value) ? undefined : attempt(example, value)))

/** One of some words; nothing where another one stands. */
export const oneOf = <Word extends string>(...words: Word[]) =>
  readBy<Word | undefined>(value => words.find(word => word === value))

/** Whatever comes. */
export const anything = readBy<unknown>(value => value)

/** An answer that may also be empty, as when something was done. */
export const orEmpty = <Value>(example: Value) => readBy(value => readAnswer(example, value ?? {}))

/** A list in which every place counts, such as a chart's values: what can't be read leaves the example's own there. */
export const inOrder = <Value>(example: Value) =>
  readBy((value = []): Value[] | undefined => entriesOf(value)?.map(entry => readAs(example, entry)))

/** Values by their names, which the provider chooses. A name without a value keeps its place. */
export const tableOf = <Value>(example: Value) =>
  readBy((value = {}): Record<string, Value> | undefined => {
    if (typeof value !== 'object' || !value) return undefined
    const entries = Object.entries(value)
    const read = entries.map(([name, entry]) => [name, attemptEntry(example, entry)] as const)
    const readable = read.filter((entry): entry is [string, Value] => entry[1] !== undefined)
    return readable.length || !entries.length ? Object.fromEntries(readable) : undefined
  })

/** Takes what can be read; a state begins as `readAs(example, {})`. */
export const readAs = <Value>(example: Value, value: unknown) =>
  take(example, value) ?? (emptyOf(example) as Value)

/** Takes a whole answer, or throws what it says is wrong. Words alone, in place of all that was asked for, are a no. */
export function readAnswer<Value>(example: Value, answer: unknown) {
  const lacksAll =
    isRecord(example) && isRecord(answer) && !Object.keys(example).some(field => field in answer)
  const isNo = lacksAll && isExplained(answer) && !isYes(answer.success)
  return (isNo ? undefined : attempt(example, answer)) ?? refuseAnswer(answer)
}

/** What can be read of an answer that isn't whole, such as the order that a refusal hands back. */
export function readParts<Value extends object>(example: Value, answer: unknown) {
  const parts = isRecord(answer) ? answer : {}
  const fields: [string, unknown][] = Object.entries(example)
  const read = fields.map(([field, part]) => [field, attempt(part, parts[field])])
  return Object.fromEntries(read.filter(([, part]) => part !== undefined)) as Partial<Value>
}

function attempt<Value>(example: Value, value: unknown) {
  try {
    return take(example, value)
  } catch {
    return undefined
  }
}

/** An entry that is there without a value becomes the example's own, unless it must have one. */
const attemptEntry = <Value>(example: Value, entry: unknown) => {
  try {
    return isMissing(entry) ? (emptyOf(example) as Value) : take(example, entry)
  } catch {
    return undefined
  }
}

function emptyOf(example: unknown): unknown {
  if (typeof example === 'function') return (example as Reader<unknown>)(undefined)
  if (Array.isArray(example)) return []
  return isRecord(example) ? recordFrom(example, {}) : example
}

/** Nothing where the value is missing or of another kind. */
function take<Value>(example: Value, value: unknown): Value | undefined
function take(example: unknown, value: unknown): unknown {
  if (typeof example === 'function') return (example as Reader<unknown>)(value)
  if (isMissing(value)) return undefined
  if (typeof example === 'boolean') return isYes(value)
  if (Array.isArray(example)) return listFrom(example[0], value)
  // PHP writes an empty record as an empty list.
  const fields = Array.isArray(value) && !value.length ? {} : value
  if (isRecord(example)) return isRecord(fields) ? recordFrom(example, fields) : undefined
  if (typeof value !== 'string' && typeof value !== 'number') return undefined
  return typeof example === 'number' ? numberFrom(String(value).trim()) : String(value)
}

/** Reads "12.00" and "1,495.00". */
function numberFrom(text: string) {
  const number = Number(/^-?[1-9]\d{0,2}(,\d{3})+(\.\d+)?$/.test(text) ? text.replaceAll(',', '') : text)
  return text && Number.isFinite(number) ? number : undefined
}

/** Some lists come as a record, by numbers or by the names of their records; one of a single entry as that alone. */
function entriesOf(value: unknown) {
  if (typeof value === 'number' || typeof value === 'string') return value === '' ? [] : [value]
  const isList =
    Array.isArray(value) ||
    (isRecord(value) && Object.entries(value).every(([key, entry]) => /^\d+$/.test(key) || isRecord(entry)))
  return isList ? Object.values<unknown>(value) : undefined
}

/** A list of which no entry can be read is none, and so is a table. */
function listFrom(example: unknown, value: unknown) {
  const entries = entriesOf(value)
  const read = entries?.map(entry => attempt(example, entry)).filter(entry => entry !== undefined)
  return read?.length || !entries?.length ? read : undefined
}

const recordFrom = (example: Record<string, unknown>, value: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(example).map(([field, part]) => [field, readAs(part, value[field])]))
