import { apiAddress } from '@/core/api/addresses'
import { asList } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { useLoading } from '@/core/widgets/useLoading'
import type { Signup } from './signup'

export const useSignups = () =>
  useLoading(
    async () => asList(await apiClient.get<Signup[] | null>(apiAddress('affiliate', 'signups'))),
    'signups failed',
  )
