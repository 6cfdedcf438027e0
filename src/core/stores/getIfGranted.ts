import { apiClient } from '@/core/api/apiClient'
import { isOutcomeUnknown } from '@/core/api/failures'
import type { Read } from '@/core/api/readAs'
import { useAccountStore } from './accountStore'

/**
 * Loads data that some customers may not see, and returns null for them. The refusal may also mean that the session has
 * expired, so this reloads the account, which ends the session in that case.
 */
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
