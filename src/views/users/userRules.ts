import type { ComposerTranslation } from 'vue-i18n'
import { literal, minLength, nonEmpty, object, pipe, string, union } from 'valibot'

const long = minLength<string, 6, string>(6, 'Password must be at least 6 characters')

/** A new user needs a password. An existing one keeps theirs if the input is empty. */
export function userRules(t: ComposerTranslation, isKnown: boolean) {
  const filledIn = (field: string) =>
    nonEmpty<string, string>(t('validation.required', { field: t(`users.${field}`) }))
  const required = (field: string) => pipe(string(), filledIn(field))
  return object({
    firstName: required('firstName'),
    lastName: required('lastName'),
    username: required('username'),
    password: isKnown
      ? union([literal(''), pipe(string(), long)], long.message)
      : pipe(string(), filledIn('password'), long),
  })
}
