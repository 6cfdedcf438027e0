import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure, needsCheck, saveFailureText } from '@/core/api/failures'
import { afterYes } from '@/core/api/readAs'
import { showFailure, showSuccess, showWarning, whileWaiting } from '@/core/dialogs/dialogs'
import type { AccountRecord } from '@/core/stores/accountRecord'
import { useAccountStore } from '@/core/stores/accountStore'

/** Returns a function that saves affiliate settings, updates the account and shows the outcome in a dialog. */
export function useSetup<Body extends object>(path: 'dock_setup' | 'payment_setup', name: string) {
  const account = useAccountStore()

  return async function save(body: Body, saved: Partial<AccountRecord>) {
    try {
      const request = () => apiClient.post(apiAddress('affiliate', path), body, afterYes({ text: '' }))
      const reply = await whileWaiting(request)
      console.info(`affiliate ${name} success`, reply)
      Object.assign(account.data, saved)
      await showSuccess(`Success${reply.text}`)
    } catch (reason) {
      logFailure(`affiliate ${name} failed`, reason)
      if (needsCheck(reason)) {
        // The settings may have been saved anyway. Reload the account, whose values the forms show.
        void account.load()
        await showWarning(saveFailureText(reason))
      } else await showFailure(reason)
    }
  }
}
