import { nonEmpty, object, pipe, string } from 'valibot'

type Translate = (key: string, values?: Record<string, unknown>) => string

/** The rule of a required field. The error message contains the field's label. */
export const required = (t: Translate, caption: string) =>
  pipe(string(), nonEmpty(t('validation.required', { field: t(caption) })))

export const signInRules = (t: Translate) =>
  object({ login: required(t, 'login.username'), passwd: required(t, 'login.password') })
