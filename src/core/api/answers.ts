/** Whether a value means yes. The provider sends true, 1, or a string such as "1" or "yes". */
export const isYes = (verdict: unknown) =>
  typeof verdict === 'string' ? /^(1|true|yes)$/i.test(verdict.trim()) : verdict === true || verdict === 1

/** Whether a string is empty or means no or nothing, such as "0", "false" or "none". */
const isNothing = (text: string) => /^(|0|false|no|none|null)$/i.test(text.trim())

/** Whether a status means failure, such as "error" or, for a payment, "declined". */
const isFailure = (text: string) =>
  /^(error|fail(ed|ure)?|declined|denied|refused|rejected)$/i.test(text.trim())

/** Whether a value means no. Any other text counts as yes, since some answers have a `success` of "Saved". */
export const isNo = (verdict: unknown) =>
  typeof verdict === 'string' ? isNothing(verdict) || isFailure(verdict) : !(Number(verdict) > 0)

type Fields = Record<string, unknown>

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Returns the values of a list or record, or a single value as a list. Flattens nested lists (errors by field). */
const entriesOf = (value: unknown): unknown[] =>
  typeof value === 'object' && value !== null ? Object.values(value).flat() : [value]

/** Returns the message of an error such as `{ field: 'name', message: 'Taken' }`, without its other values. */
const wordsOf = (entry: unknown) =>
  isRecord(entry) ? entriesOf(entry.text ?? entry.message ?? entry) : [entry]

/** Returns the texts in a value: a string, a list or record of strings, or records with a `text` or `message`. */
export const textsOf = (value: unknown): string[] =>
  entriesOf(value)
    .flatMap(wordsOf)
    .flatMap(text => (typeof text === 'string' && text.trim() ? [text.trim()] : []))

/** The answer isn't what was requested, such as an HTML page in place of JSON. */
export class UnreadableAnswer extends Error {
  override name = 'UnreadableAnswer'
}

/** The answer is too large for the browser. Chromium's strings hold at most 512 MB. */
export class TooLargeAnswer extends UnreadableAnswer {
  override name = 'TooLargeAnswer'
}

export const isExplained = (answer: unknown) =>
  isRecord(answer) && ['text', 'message', 'errors', 'error'].some(field => textsOf(answer[field]).length)

/** Throws the answer itself if it explains what is wrong, and an `UnreadableAnswer` if not. */
export function refuseAnswer(answer: unknown): never {
  const failure: unknown = isExplained(answer)
    ? answer
    : new UnreadableAnswer('The answer is not what was asked for')
  throw failure
}

/** Whether an `error` or `errors` field reports an error, as a text or as a mere flag. */
export const isFault = (value: unknown) =>
  entriesOf(value).some(entry => (typeof entry === 'string' ? !isNothing(entry) : Boolean(entry)))

/** The fields that can mark an answer as a refusal, whatever its HTTP status, with a check of their values. */
const refusals: Record<string, (value: unknown) => boolean> = {
  success: isNo,
  // Orders use this in place of `success`.
  continue: isNo,
  errors: isFault,
  error: isFault,
  status: value => typeof value === 'string' && isFailure(value),
}

/** Whether an answer is a refusal. Fields that the caller asked for, such as a domain's `errors`, don't make it one. */
export const isRefusal = (answer: unknown, asked: unknown = {}) =>
  isRecord(answer) &&
  Object.entries(refusals).some(
    ([field, isNo]) => field in answer && !(isRecord(asked) && field in asked) && isNo(answer[field]),
  )
