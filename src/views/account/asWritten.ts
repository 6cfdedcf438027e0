import { readAs, type Read } from '@/core/api/readAs'
import { useAccountStore } from '@/core/stores/accountStore'
import { contactForm } from './contactForm'

/** Returns the values to send. Unchanged ones go back as the provider wrote them, such as 0 instead of false. */
export function asWritten(values: Partial<Read<typeof contactForm>>) {
  const { written } = useAccountStore()
  const read: Record<string, unknown> = readAs(contactForm, written)
  const isAsItWas = (field: string, value: unknown) => field in written && read[field] === value
  return Object.fromEntries(
    Object.entries(values).map(([field, value]) => [field, isAsItWas(field, value) ? written[field] : value]),
  )
}
