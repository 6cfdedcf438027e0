import { toRaw } from 'vue'
import { translator } from '@/core/messages/translator'
import type ownTexts from '@/locales/en/portal.json'
import { isRecord, textsOf } from './answers'
import { LostConnection } from './fetchInTime'

/** The body of the answer to a refused request. */
export interface ApiError {
  message?: string | { text: string }[]
  text?: string
  error?: string
  errors?: string[]
  /** The additional sign-in input that the provider requires, such as `captcha`. */
  field?: string
}

/** The request's session has ended, or a newer load has started since. Screens show nothing for this error. */
export class OutdatedAnswer extends Error {
  override name = 'OutdatedAnswer'
  /** If `isRefusal` is true, the provider has done nothing. Otherwise the outcome is unknown. */
  constructor(readonly isRefusal = false) {
    super()
  }
}

/** Returns the error message for the customer, with one reason per line. Empty for an `OutdatedAnswer`. */
export function failureText(
  failure: unknown,
  otherwise = translator.global.t('portal.failures.noAnswer'),
): string {
  if (failure instanceof OutdatedAnswer) return ''
  if (failure instanceof LostConnection) return translator.global.t('portal.failures.noConnection')
  // Some refusals are a plain string.
  if (typeof failure === 'string') return failure.trim() || otherwise
  if (failure instanceof Error || !isRecord(failure)) return otherwise
  const { text, message, errors, error } = failure
  const reasons = [text, message, errors].flatMap(textsOf)
  return [...new Set(reasons.length ? reasons : textsOf(error))].join('\n') || otherwise
}

/** Returns an error message in the form that dialogs use: "Got error …". */
export const gotError = (text: string) => translator.global.t('portal.dialogs.gotError', { text })

/** Answers with a 5xx or 408 status. The server may have carried out the request before it failed or timed out. */
const breakdowns = new WeakSet()

/**
 * Returns what a failed request rejects with: the whole answer. Without a body, this is `{}` for a refusal, and null
 * for a 5xx or 408 status, which leaves the outcome unknown.
 */
export function failureOf({ status }: Response, answer: unknown): unknown {
  if (status < 500 && status !== 408)
    return answer ?? (status === 413 ? { text: translator.global.t('portal.failures.tooLarge') } : {})
  // Some servers answer with a plain string, which a `WeakSet` can't hold.
  const said = isRecord(answer) || answer === null ? answer : { text: answer }
  if (said) breakdowns.add(said)
  return said
}

/** Whether the provider may have carried out the request although it failed: there was no conclusive answer. */
export const isOutcomeUnknown = (failure: unknown) =>
  failure === null || failure instanceof Error || (isRecord(failure) && breakdowns.has(toRaw(failure)))

/** Whether the customer should check the outcome: it is unknown, and the failure is no `OutdatedAnswer`. */
export const needsCheck = (failure: unknown) =>
  isOutcomeUnknown(failure) && !(failure instanceof OutdatedAnswer)

/** Whether the provider refused the request and did nothing, even if the session has ended since. */
export const isRefused = (failure: unknown) =>
  failure instanceof OutdatedAnswer ? failure.isRefusal : !isOutcomeUnknown(failure)

/** Returns the provider's own error message, or an empty text if it sent none. */
export const ownWords = (failure: unknown) => (failure instanceof Error ? '' : failureText(failure, ''))

/** Returns the error message. If the outcome is unknown, `unknown()` follows the provider's own message, if any. */
export const unlessUnknown = (failure: unknown, unknown: () => string) =>
  needsCheck(failure) ? [ownWords(failure), unknown()].filter(Boolean).join('\n') : failureText(failure)

/** Returns the error message for a change that can safely be sent again. */
export const saveFailureText = (failure: unknown) =>
  unlessUnknown(failure, () => translator.global.t('portal.failures.unknownSave'))

/** Where the customer can check whether a request was carried out, such as `cart`. */
export type Place = keyof (typeof ownTexts)['places']

/** Returns the error message for a request that costs money or must not be sent twice. */
export const outcomeText = (failure: unknown, whereToLook: Place) =>
  unlessUnknown(failure, () => {
    const { t } = translator.global
    return t('portal.failures.unknownOutcome', { place: t(`portal.places.${whereToLook}`) })
  })

/** Returns the additional sign-in input that a refusal asks for, or an empty text. */
export const fieldOf = (failure: unknown) =>
  isRecord(failure) && typeof failure.field === 'string' ? failure.field.trim() : ''

/** Logs a failure to the console, without the fields of an answer that may contain secrets. */
export function logFailure(label: string, failure: unknown) {
  if (!isRecord(failure) || failure instanceof Error) {
    console.warn(label, failure)
    return
  }
  const { message, text, errors, field } = failure
  console.warn(label, { message, text, errors, field })
}
