import { inject, ref, type InjectionKey } from 'vue'
import { apiClient } from '@/core/api/apiClient'
import { failureText, isOutcomeUnknown, logFailure } from '@/core/api/failures'
import { showError, showOrderFailure, showSuccess, whileWaiting } from '@/core/dialogs/dialogs'
import { serviceAddress } from '../addresses'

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

/** Tells the service's view that what it shows may be outdated. */
export const outdateServiceKey: InjectionKey<() => void> = Symbol('outdateService')

interface ActionTexts {
  /** The wait dialog's; without one the button alone shows that the action runs. */
  wait?: () => string
  success: (reply: ActionReply) => string
  failure: (text: string) => string
}

/** Sends an action to a service and tells its outcome; yields whether it was done. What was typed stays. */
export function useServiceAction(
  { module, id }: { module: string; id: string | number },
  action: string,
  texts: ActionTexts,
) {
  const isBusy = ref(false)
  const outdateService = inject(outdateServiceKey, () => undefined)

  async function send(
    body: object,
    request: (address: string) => Promise<ActionReply | null> = address => apiClient.post(address, body),
  ) {
    if (isBusy.value) return false
    isBusy.value = true
    const run = () => request(serviceAddress(module, id, action))
    try {
      const reply = await (texts.wait ? whileWaiting(run, texts.wait()) : run())
      console.info(`${module} ${action} success`)
      await showSuccess({ markup: texts.success(reply ?? {}) })
      return true
    } catch (failure) {
      logFailure(`${module} ${action} failed`, failure)
      if (isOutcomeUnknown(failure)) {
        outdateService()
        await showOrderFailure(failure, 'the service')
      } else {
        await showError(texts.failure(failureText(failure)))
      }
      return false
    } finally {
      isBusy.value = false
    }
  }

  return { isBusy, send }
}
