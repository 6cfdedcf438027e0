import { toRaw } from 'vue'
import { translator } from '@/core/messages/translator'
import type ownTexts from '@/locales/en/portal.json'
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

/** The answer belongs to a session that has ended since it was asked for, or has ended it. No screen shows it. */
export class OutdatedAnswer extends Error {
  override name = 'OutdatedAnswer'
  /** A refusal tells that nothing was done; anything else leaves that open. */
  constructor(readonly isRefusal = false) {
    super()
  }
}

/** What went wrong, in words for the customer, one reason a line; nothing for an outdated answer. */
export function failureText(
  failure: unknown,
  otherwise = translator.global.t('portal.failures.noAnswer'),
): string {
  if (failure instanceof OutdatedAnswer) return ''
  if (failure instanceof LostConnection) return translator.global.t('portal.failures.noConnection')
  // Some refusals are a bare text.
  if (typeof failure === 'string') return failure.trim() || otherwise
  if (failure instanceof Error || !isRecord(failure)) return otherwise
  const { text, message, errors, error } = failure
  const reasons = [text, message, errors].flatMap(textsOf)
  return [...new Set(reasons.length ? reasons : textsOf(error))].join('\n') || otherwise
}

/** A failure's words as a dialog tells them. */
export const gotError = (text: string) => translator.global.t('portal.dialogs.gotError', { text })

/** Answers of a server that broke down over a request. */
const breakdowns = new WeakSet()

/**
 * What a request rejects with that was not granted: the whole answer. A refusal may come without a word. A server that broke
 * down, or has waited too long, may have done before what it was asked.
 */
export function failureOf({ status }: Response, answer: unknown): unknown {
  if (status < 500 && status !== 408)
    return answer ?? (status === 413 ? { text: translator.global.t('portal.failures.tooLarge') } : {})
  // Some say it in a bare text.
  const said = isRecord(answer) || answer === null ? answer : { text: answer }
  if (said) breakdowns.add(said)
  return said
}

/** Whether nobody can tell if the provider carried the request out: no answer came, or none that settles it. */
export const isOutcomeUnknown = (failure: unknown) =>
  failure === null || failure instanceof Error || (isRecord(failure) && breakdowns.has(toRaw(failure)))

/** Whether the provider has done nothing of it, also where the session ended before it said so. */
export const isRefused = (failure: unknown) =>
  failure instanceof OutdatedAnswer ? failure.isRefusal : !isOutcomeUnknown(failure)

/** What the provider itself says of a failure, if anything. */
export const ownWords = (failure: unknown) => (failure instanceof Error ? '' : failureText(failure, ''))

/** A failure in words. What may have been done all the same says so in words of its own. */
export const unlessUnknown = (failure: unknown, unknown: () => string) =>
  isOutcomeUnknown(failure) && !(failure instanceof OutdatedAnswer)
    ? [ownWords(failure), unknown()].filter(Boolean).join('\n')
    : failureText(failure)

/** What went wrong with a change that can be sent again as it is. */
export const saveFailureText = (failure: unknown) =>
  unlessUnknown(failure, () => translator.global.t('portal.failures.unknownSave'))

/** Where the customer sees what became of a request. */
export type Place = keyof (typeof ownTexts)['places']

/** What went wrong with something that costs money, or that must not be done twice. */
export const outcomeText = (failure: unknown, whereToLook: Place) =>
  unlessUnknown(failure, () => {
    const { t } = translator.global
    return t('portal.failures.unknownOutcome', { place: t(`portal.places.${whereToLook}`) })
  })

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
