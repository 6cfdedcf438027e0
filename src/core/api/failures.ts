import { isRecord, textsOf } from './answers'
import { LostConnection } from './fetchInTime'

/** The body of a refused request; any field may be absent. */
export interface ApiError {
  message?: string | { text: string }[]
  text?: string
  error?: string
  errors?: string[]
  /** The sign-in input that the provider asks for. */
  field?: string
}

/** The answer belongs to a session that has ended since it was asked for. No screen shows it. */
export class OutdatedAnswer extends Error {
  override name = 'OutdatedAnswer'
}

const unexplained = 'The provider could not answer this request. Please try again later.'

/** What went wrong, in words for the customer, one reason a line; nothing for an outdated answer. */
export function failureText(failure: unknown, otherwise = unexplained): string {
  if (failure instanceof OutdatedAnswer) return ''
  if (failure instanceof LostConnection) {
    return 'The provider could not be reached. Please check your connection and try again.'
  }
  // Some refusals are a bare text.
  if (typeof failure === 'string') return failure.trim() || otherwise
  if (failure instanceof Error || !isRecord(failure)) return otherwise
  const { text, message, errors, error } = failure
  const reasons = [text, message, errors].flatMap(textsOf)
  return [...new Set(reasons.length ? reasons : textsOf(error))].join('\n') || otherwise
}

/** Whether nobody can tell if the provider carried the request out: no answer came, or none that it wrote. */
export const isOutcomeUnknown = (failure: unknown) => failure === null || failure instanceof Error

/** What went wrong with something that costs money. Without an answer it may have been done all the same. */
export function paymentFailureText(failure: unknown, whereToLook: string) {
  if (!isOutcomeUnknown(failure) || failure instanceof OutdatedAnswer) return failureText(failure)
  return `We got no answer, so we can't tell whether this went through. Please look at ${whereToLook} before you try again.`
}

/** The sign-in input that a refusal names. */
export const fieldOf = (failure: unknown) =>
  isRecord(failure) && typeof failure.field === 'string' ? failure.field.trim() : ''

/** Writes a failure to the console, without the fields of an answer that may hold secrets. */
export function logFailure(label: string, failure: unknown) {
  if (!isRecord(failure) || failure instanceof Error) {
    console.warn(label, failure)
    return
  }
  const { message, text, errors, field } = failure
  console.warn(label, { message, text, errors, field })
}
