/** The provider says yes as true or 1, and as texts of them. */
export const isYes = (verdict: unknown) =>
  typeof verdict === 'string' ? /^(1|true|yes)$/i.test(verdict.trim()) : verdict === true || verdict === 1

/** How a text says that there is nothing. */
const isNothing = (text: string) => /^(|0|false|no|none|null)$/i.test(text.trim())

/** How a status says that something was not done; a payment is declined. */
const isFailure = (text: string) =>
  /^(error|fail(ed|ure)?|declined|denied|refused|rejected)$/i.test(text.trim())

/** What a verdict says no with. Some say yes in words of their own, such as "Saved". */
export const isNo = (verdict: unknown) =>
  typeof verdict === 'string' ? isNothing(verdict) || isFailure(verdict) : !(Number(verdict) > 0)

type Fields = Record<string, unknown>

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Errors by field may have a list for each. */
const entriesOf = (value: unknown): unknown[] =>
  typeof value === 'object' && value !== null ? Object.values(value).flat() : [value]

/** Of a record that says more, such as the field that it is about, the words alone. */
const wordsOf = (entry: unknown) =>
  isRecord(entry) ? entriesOf(entry.text ?? entry.message ?? entry) : [entry]

/** The texts of a field that holds one, a list or a record of them, or of records with a `text` or `message` each. */
export const textsOf = (value: unknown): string[] =>
  entriesOf(value)
    .flatMap(wordsOf)
    .flatMap(text => (typeof text === 'string' && text.trim() ? [text.trim()] : []))

/** What the provider answered is not what it was asked for. */
export class UnreadableAnswer extends Error {
  override name = 'UnreadableAnswer'
}

/** The answer is more than the browser can take in: as a text, Chromium holds 512 MB. */
export class TooLargeAnswer extends UnreadableAnswer {
  override name = 'TooLargeAnswer'
}

export const isExplained = (answer: unknown) =>
  isRecord(answer) && ['text', 'message', 'errors', 'error'].some(field => textsOf(answer[field]).length)

/** An answer that says what is wrong counts as a refusal; any other is as good as none. */
export function refuseAnswer(answer: unknown): never {
  const failure: unknown = isExplained(answer)
    ? answer
    : new UnreadableAnswer('The answer is not what was asked for')
  throw failure
}

/** Whether a field says that something is wrong, in words or without. */
export const isFault = (value: unknown) =>
  entriesOf(value).some(entry => (typeof entry === 'string' ? !isNothing(entry) : Boolean(entry)))

/** Where an answer says no, whatever its status: by field, what stands there then. */
const refusals: Record<string, (value: unknown) => boolean> = {
  success: isNo,
  // An order's own word for it.
  continue: isNo,
  errors: isFault,
  error: isFault,
  status: value => typeof value === 'string' && isFailure(value),
}

/** Whether an answer refuses what was asked. A field that was asked for, such as a domain's `errors`, is none of that. */
export const isRefusal = (answer: unknown, asked: unknown = {}) =>
  isRecord(answer) &&
  Object.entries(refusals).some(
    ([field, isNo]) => field in answer && !(isRecord(asked) && field in asked) && isNo(answer[field]),
  )
