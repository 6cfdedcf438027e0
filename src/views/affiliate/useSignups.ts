import { apiAddress } from '@/core/api/addresses'
import { getIfGranted } from '@/core/stores/getIfGranted'
import { useLoading } from '@/core/widgets/useLoading'
import { signup } from './signup'

/** The customer's signups. Some providers list none by request: then they are null, and the exports name them. */
export const useSignups = () =>
  useLoading(() => getIfGranted(apiAddress('affiliate', 'signups'), [signup]), { label: 'signups failed' })
