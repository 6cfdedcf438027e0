import { apiClient } from '@/core/api/apiClient'
import { isOutcomeUnknown } from '@/core/api/failures'
import type { Read } from '@/core/api/readAs'
import { useAccountStore } from './accountStore'

/** Asks for what the provider refuses to some; then it is null. Whether the session has ended is for the account to tell. */
export async function getIfGranted<Example>(
  address: string,
  example: Example,
): Promise<Read<Example> | null> {
  try {
    return await apiClient.getNoLogout(address, example)
  } catch (reason) {
    if (isOutcomeUnknown(reason)) throw reason
    void useAccountStore().load()
    return null
  }
}
