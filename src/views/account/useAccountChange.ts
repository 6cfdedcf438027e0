import { needsCheck } from '@/core/api/failures'
import { useAccountStore } from '@/core/stores/accountStore'
import { useRequest } from '@/core/widgets/useRequest'

/** Like `useRequest`, but reloads the account afterwards, for changes whose result only the provider knows. */
export function useAccountChange(label: string, send: () => Promise<unknown>) {
  const account = useAccountStore()

  return useRequest(label, async () => {
    try {
      await send()
    } catch (failure) {
      // The provider may have made the change even though its answer was lost.
      if (needsCheck(failure)) void account.load()
      throw failure
    }
    await account.load()
  })
}
