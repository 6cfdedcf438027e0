import { panelAddress } from '@/core/api/addresses'
import { useAuthStore } from '@/core/stores/authStore'

/** A page of the provider's panel that the browser itself opens or draws; it takes the session in its address. */
export const panelLink = (page: string, fields: Record<string, string>) =>
  `${panelAddress(page)}?${new URLSearchParams({
    ...fields,
    use_variable_sessionid: 'true',
    sessionid: useAuthStore().sessionId ?? '',
  }).toString()}`
