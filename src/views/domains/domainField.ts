import { isRecord, textsOf } from '@/core/api/answers'
import { maybe, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'
import type { SelectOption } from '@/core/widgets/selectOption'

/** Values by field name. Their type is `unknown` because unchanged values are sent back exactly as received. */
export type FieldValues = Record<string, unknown>
const fieldValue = readBy((value: unknown = null) => value)

/** The supported kinds of input. A field of any other kind shows only its label. */
const kinds = ['text', 'email', 'select', 'checkbox'] as const
const fieldKind = readBy((value = 'text') => kinds.find(kind => kind === value) ?? 'none')

const fieldOptions = readBy((value): SelectOption[] =>
  Object.entries(readAs(tableOf(''), value)).map(([value, label]) => ({ value, label })),
)

/** A field of the order form. */
export const orderField = {
  name: must(''),
  label: '',
  kind: fieldKind,
  required: false,
  value: fieldValue,
  options: fieldOptions,
}
export type DomainField = Omit<Read<typeof orderField>, 'value'> & { tip?: string }

/** In the contact form, `input` is a kind, or a kind with its options: `['select', { DE: 'Germany' }]`. */
const fieldInput = readBy(input => {
  const [kind, options] = isRecord(input) ? Object.values(input) : [input].flat()
  const isKnown = kind === 'text' || kind === 'select'
  return { kind: isKnown ? kind : 'none', options: readAs(fieldOptions, options) } as const
})

const contactField = {
  label: '',
  required: false,
  input: fieldInput,
  tip: maybe(''),
  value: fieldValue,
}
export type DomainContactField = Read<typeof contactField>

/** The registry's contact form: its fields by name, in the order in which they are shown. */
export const contactForm = tableOf(contactField)

export const contactFieldsOf = (form: Record<string, DomainContactField>): DomainField[] =>
  Object.entries(form).map(([name, { input, ...field }]) => ({ name, ...field, ...input }))

const purposes: Record<string, string | undefined> = {
  name: 'name',
  firstname: 'given-name',
  lastname: 'family-name',
  orgname: 'organization',
  company: 'organization',
  email: 'email',
  address: 'address-line1',
  address1: 'address-line1',
  address2: 'address-line2',
  address3: 'address-line3',
  city: 'address-level2',
  state: 'address-level1',
  postalcode: 'postal-code',
  zip: 'postal-code',
  phone: 'tel',
}

/** Returns the `autocomplete` value of a field. Registries name the same field differently: `zip`, `postal_code`. */
export const purposeOf = ({ name }: DomainField) => purposes[name.replace(/^domain_|_/g, '')]

/** Returns the error messages of a refusal by field name. An entry of its `message` may name the field it is about. */
export function fieldErrorsOf(refusal: unknown): Record<string, string | undefined> {
  const entries: unknown[] = isRecord(refusal) && Array.isArray(refusal.message) ? refusal.message : []
  return Object.fromEntries(
    entries.flatMap(entry =>
      isRecord(entry) && typeof entry.field === 'string' ? [[entry.field, textsOf([entry]).join()]] : [],
    ),
  )
}
