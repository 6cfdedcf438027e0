import { asRecord, isRecord, textsOf } from '@/core/api/answers'
import type { SelectOption } from '@/core/widgets/selectOption'

export type FieldValue = string | number | boolean | null
export type FieldValues = Record<string, FieldValue>

/** A field of the registry's contact form. Its `input` is "text", or "select" with the texts of the values. */
export interface ContactField {
  label?: string
  required?: boolean
  input?: string | [kind: string, options: Record<string, string>]
  tip?: string
  value: FieldValue
}

/** By name, in the registry's order. */
export type ContactFields = Record<string, ContactField>

/** A field of a domain's order. */
export interface OrderField {
  name: string
  label: string
  kind: 'text' | 'email' | 'select' | 'checkbox'
  required: boolean
  value: FieldValue
  options?: Record<string, string>
}

/** How a field is drawn; one of an unknown kind has its label alone. */
export interface DomainField {
  name: string
  label: string
  kind: OrderField['kind'] | 'none'
  required: boolean
  options: SelectOption[]
  tip?: string
}

const optionsOf = (texts: Record<string, string> = {}) =>
  Object.entries(texts).map(([value, label]) => ({ value, label }))

const fieldOfInput = (input: ContactField['input']): Pick<DomainField, 'kind' | 'options'> => {
  if (input === 'text') return { kind: 'text', options: [] }
  if (Array.isArray(input) && input[0] === 'select') return { kind: 'select', options: optionsOf(input[1]) }
  return { kind: 'none', options: [] }
}

export const contactFieldsOf = (fields: ContactFields): DomainField[] =>
  Object.entries(fields).map(([name, { label = '', required = false, input, tip }]) => ({
    name,
    label,
    required,
    tip,
    ...fieldOfInput(input),
  }))

export const orderFieldsOf = (fields: OrderField[]): DomainField[] =>
  fields.map(({ name, label, required, kind, options }) => ({
    name,
    label,
    required,
    kind,
    options: optionsOf(options),
  }))

/** Takes an answer as the contact form's fields; without any it may come as an empty list. */
export function readContactFields(answer: ContactFields | unknown[] | null): ContactFields {
  if (Array.isArray(answer) && !answer.length) return {}
  const fields = asRecord(answer as ContactFields)
  if (Object.values(fields).every(isRecord)) return fields
  const refusal: unknown = fields
  throw refusal
}

/** What a refusal says of single fields: entries of its `message` may name theirs. */
export function fieldErrorsOf(refusal: unknown): Record<string, string | undefined> {
  const entries: unknown[] = isRecord(refusal) && Array.isArray(refusal.message) ? refusal.message : []
  return Object.fromEntries(
    entries.flatMap(entry =>
      isRecord(entry) && typeof entry.field === 'string' ? [[entry.field, textsOf([entry]).join()]] : [],
    ),
  )
}
