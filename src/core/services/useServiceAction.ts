import { ref } from 'vue'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { showFailure, showSuccess, whileWaiting } from '@/core/dialogs/dialogs'
import { serviceAddress } from './addresses'

/** What an action on a service answers; the texts may hold markup. */
export interface ActionReply {
  text?: string
  message?: string
  /** The invoice of a billed action. */
  invoice?: number | string
  success?: unknown
  errors?: string[]
  queueId?: number | string | null
}

/** Sends an action to a service and tells its outcome; yields whether it was done. What was typed stays. */
export function useServiceAction(service: { module: string; id: string | number }, action: string) {
  const isBusy = ref(false)

  async function send(body: object, outcome: (reply: ActionReply) => string = reply => reply.message ?? '') {
    if (isBusy.value) return false
    isBusy.value = true
    try {
      const address = serviceAddress(service.module, service.id, action)
      const reply = await whileWaiting(() => apiClient.post<ActionReply | null>(address, body))
      await showSuccess({ markup: outcome(reply ?? {}) })
      return true
    } catch (failure) {
      logFailure(`${service.module} ${service.id} ${action} failed`, failure)
      await showFailure(failure)
      return false
    } finally {
      isBusy.value = false
    }
  }

  return { isBusy, send }
}
