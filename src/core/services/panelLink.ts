import { panelAddress } from '@/core/api/addresses'
import { useAuthStore } from '@/core/stores/authStore'

/**
 * Returns the URL of a file in the provider's panel. It contains the session id, so load it with `fetchFile` wherever
 * the provider allows that: browsers store, show and copy the URLs of links and images.
 */
export const panelLink = (page: string, fields: Record<string, string>) =>
  `${panelAddress(page)}?${new URLSearchParams({
    ...fields,
    use_variable_sessionid: 'true',
    sessionid: useAuthStore().sessionId ?? '',
  }).toString()}`
