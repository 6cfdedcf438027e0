import { isOutcomeUnknown, OutdatedAnswer } from '@/core/api/failures'
import { useAccountStore } from '@/core/stores/accountStore'
import { useRequest } from '@/core/widgets/useRequest'

/** Sends a change whose outcome the provider's record tells, and shows that record as it is then. */
export function useAccountChange(label: string, send: () => Promise<unknown>) {
  const account = useAccountStore()

  return useRequest(label, async () => {
    try {
      await send()
    } catch (failure) {
      // What got no answer may have been carried out all the same.
      if (isOutcomeUnknown(failure) && !(failure instanceof OutdatedAnswer)) void account.load()
      throw failure
    }
    await account.load()
  })
}
