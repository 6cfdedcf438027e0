import { readAs, type Read } from '@/core/api/readAs'
import { useAccountStore } from '@/core/stores/accountStore'
import { contactForm } from './contactForm'

/** What is sent of the account: a value that is as it was goes back as the provider has written it, such as 0 for false. */
export function asWritten(values: Partial<Read<typeof contactForm>>) {
  const { written } = useAccountStore()
  const read: Record<string, unknown> = readAs(contactForm, written)
  const isAsItWas = (field: string, value: unknown) => field in written && read[field] === value
  return Object.fromEntries(
    Object.entries(values).map(([field, value]) => [field, isAsItWas(field, value) ? written[field] : value]),
  )
}
