import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { isOutcomeUnknown } from '@/core/api/failures'
import { useAccountStore } from '@/core/stores/accountStore'
import { useLoading } from '@/core/widgets/useLoading'
import { signup } from './signup'

/** The customer's signups. A provider that lists none by request refuses: then they are null, and the exports name them. */
export const useSignups = () =>
  useLoading(
    async () => {
      try {
        return await apiClient.getNoLogout(apiAddress('affiliate', 'signups'), [signup])
      } catch (reason) {
        if (isOutcomeUnknown(reason)) throw reason
        // Whether his session has ended is for the account to tell.
        void useAccountStore().load()
        return null
      }
    },
    { label: 'signups failed' },
  )
