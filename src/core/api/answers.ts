/** The provider says yes as true, 1 or "1". */
export const isYes = (verdict: unknown) => verdict === true || verdict === 1 || verdict === '1'

type Fields = Record<string, unknown>

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const entriesOf = (value: unknown): unknown[] =>
  typeof value === 'object' && value !== null ? Object.values(value) : [value]

/** The texts of a field that holds one, a list or a record of them, or of records with a `text` each. */
export const textsOf = (value: unknown): string[] =>
  entriesOf(value)
    .map(entry => (isRecord(entry) ? entry.text : entry))
    .flatMap(text => (typeof text === 'string' && text.trim() ? [text.trim()] : []))

/** What the provider answered is not what it was asked for. */
export class UnreadableAnswer extends Error {
  override name = 'UnreadableAnswer'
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
const isFault = (value: unknown) =>
  entriesOf(value).some(entry => Boolean(entry) && (typeof entry !== 'string' || !/^\s*0?\s*$/.test(entry)))

/** Where an answer says no, whatever its status: by field, what stands there then. */
const refusals: Record<string, (value: unknown) => boolean> = {
  success: value => !isYes(value),
  // An order's own word for it.
  continue: value => !isYes(value),
  errors: isFault,
  error: isFault,
  status: value => typeof value === 'string' && value.toLowerCase() === 'error',
}

/** Whether an answer refuses what was asked. A field that was asked for, such as a domain's `errors`, is none of that. */
export const isRefusal = (answer: unknown, asked: unknown = {}) =>
  isRecord(answer) &&
  Object.entries(refusals).some(
    ([field, isNo]) => field in answer && !(isRecord(asked) && field in asked) && isNo(answer[field]),
  )

/** Takes an answer as a record, with a field that it must have: `{ "error": … }` is no cart. */
export function asRecord<Answer extends object>(
  answer: Answer | null,
  field?: keyof Answer & string,
): Answer {
  const isWhole = isRecord(answer) && (!field || (answer[field] !== undefined && answer[field] !== null))
  return isWhole ? answer : refuseAnswer(answer)
}

/** Takes an answer as a list; some come as a record with number keys. */
export function asList<Row>(answer: Row[] | Record<string, Row> | null): Row[] {
  if (Array.isArray(answer)) return answer
  const isNumbered = isRecord(answer) && Object.keys(answer).every(key => /^\d+$/.test(key))
  return isNumbered ? (Object.values(answer) as Row[]) : refuseAnswer(answer)
}

/** Takes the answer to a request that does something, unless it is a refusal, whatever its status. */
export function asDone<Answer>(answer: Answer): Answer {
  if (!isRefusal(answer)) return answer
  const refusal: unknown = answer
  throw refusal
}
