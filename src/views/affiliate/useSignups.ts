import { apiAddress } from '@/core/api/addresses'
import { getIfGranted } from '@/core/stores/getIfGranted'
import { useLoading } from '@/core/widgets/useLoading'
import { signup } from './signup'

/** Loads the customer's signups. They are null if the provider refuses to list them; exports may still work then. */
export const useSignups = () =>
  useLoading(() => getIfGranted(apiAddress('affiliate', 'signups'), [signup]), { label: 'signups failed' })
