import { nonEmpty, object, pipe, string } from 'valibot'

type Translate = (key: string, values?: Record<string, unknown>) => string

/** A field that must be filled in; its message names it by its caption. */
export const required = (t: Translate, caption: string) =>
  pipe(string(), nonEmpty(t('validation.required', { field: t(caption) })))

export const signInRules = (t: Translate) =>
  object({ login: required(t, 'login.username'), passwd: required(t, 'login.password') })
