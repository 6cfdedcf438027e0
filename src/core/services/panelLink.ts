import { panelAddress } from '@/core/api/addresses'
import { useAuthStore } from '@/core/stores/authStore'

/**
 * A file of the provider's panel, which takes the session in its address. It is for `fetchFile` wherever the provider
 * allows that: browsers keep, show and copy the addresses of links and pictures.
 */
export const panelLink = (page: string, fields: Record<string, string>) =>
  `${panelAddress(page)}?${new URLSearchParams({
    ...fields,
    use_variable_sessionid: 'true',
    sessionid: useAuthStore().sessionId ?? '',
  }).toString()}`
