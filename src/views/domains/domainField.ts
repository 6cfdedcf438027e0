import { isRecord, textsOf } from '@/core/api/answers'
import { maybe, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'
import type { SelectOption } from '@/core/widgets/selectOption'

/** By field. What nobody has changed goes back to the registry as it came, whatever it is. */
export type FieldValues = Record<string, unknown>
const fieldValue = readBy((value: unknown = null) => value)

/** How a field is drawn; one of an unknown kind has its label alone. */
const kinds = ['text', 'email', 'select', 'checkbox'] as const
const fieldKind = readBy((value = 'text') => kinds.find(kind => kind === value) ?? 'none')

const fieldOptions = readBy((value): SelectOption[] =>
  Object.entries(readAs(tableOf(''), value)).map(([value, label]) => ({ value, label })),
)

/** A field of a domain's order. */
export const orderField = {
  name: must(''),
  label: '',
  kind: fieldKind,
  required: false,
  value: fieldValue,
  options: fieldOptions,
}
export type DomainField = Omit<Read<typeof orderField>, 'value'> & { tip?: string }

/** The contact form names a field's kind, or its kind and the texts of its values. */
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

/** The registry's contact form, by name and in its order. */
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

/** What browsers may fill in, by the names that the registries' forms use. */
export const purposeOf = ({ name }: DomainField) => purposes[name.replace(/^domain_|_/g, '')]

/** What a refusal says of single fields: entries of its `message` may name theirs. */
export function fieldErrorsOf(refusal: unknown): Record<string, string | undefined> {
  const entries: unknown[] = isRecord(refusal) && Array.isArray(refusal.message) ? refusal.message : []
  return Object.fromEntries(
    entries.flatMap(entry =>
      isRecord(entry) && typeof entry.field === 'string' ? [[entry.field, textsOf([entry]).join()]] : [],
    ),
  )
}
