import { inject, ref, type InjectionKey } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { asDone } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText, gotError, isOutcomeUnknown, logFailure } from '@/core/api/failures'
import { showError, showOrderFailure, showSuccess, whileWaiting, type Message } from '@/core/dialogs/dialogs'
import { keepFocus } from '@/core/widgets/keepFocus'
import { cartRoute, serviceAddress } from '../addresses'

/** What an action on a service answers; any field may be absent. */
export interface ActionReply {
  text?: string
  message?: string
  /** The invoices of a billed action. */
  invoice?: number | string | null
  iids?: (number | string)[]
}

/** Tells the service's view that what it shows is outdated. */
export const outdateServiceKey: InjectionKey<() => void> = Symbol('outdateService')

interface ActionRules<Reply> {
  /** The wait dialog's text; without one the button alone shows that the action runs. */
  wait?: () => string
  /** What the customer reads: plain text, or `{ markup }` where the provider writes some. */
  success: (reply: Partial<Reply>) => Message
  failure?: (text: string) => Message
  /** The words for a refusal that has none. */
  unexplained?: () => string
  /** Runs as soon as it is done. Here a form that must not act twice is emptied. */
  onDone?: (reply: Partial<Reply>) => void
}

/**
 * Sends an action to a service and tells its outcome; yields whether it was done. What was typed stays. An action that
 * was billed leads to the cart.
 */
export function useServiceAction<Reply extends ActionReply = ActionReply>(
  { module, id }: { module: string; id: string | number },
  action: string,
  { wait, success, failure = gotError, unexplained, onDone }: ActionRules<Reply>,
) {
  const isBusy = ref(false)
  const outdateService = inject(outdateServiceKey, () => undefined)
  const route = useRoute()
  const router = useRouter()
  const { path } = route

  function finish(reply: Partial<Reply>) {
    console.info(`${module} ${action} success`)
    onDone?.(reply)
    outdateService()
    const invoices = reply.iids ?? (reply.invoice ? [reply.invoice] : [])
    // The cart opens at once, below the dialog that tells the outcome; whoever has gone elsewhere stays there.
    if (invoices.length && route.path === path) void router.push(cartRoute(invoices))
  }

  async function tellFailure(reason: unknown) {
    logFailure(`${module} ${action} failed`, reason)
    if (!isOutcomeUnknown(reason)) {
      await showError(failure(failureText(reason, unexplained?.())))
      return
    }
    outdateService()
    await showOrderFailure(reason, 'service')
  }

  async function send(
    body: object,
    request: (address: string) => Promise<Reply | null> = address => apiClient.post(address, body),
  ) {
    if (isBusy.value) return false
    isBusy.value = true
    const run = async () => asDone(await request(serviceAddress(module, id, action))) ?? {}
    return keepFocus(async () => {
      try {
        const reply: Partial<Reply> = await (wait ? whileWaiting(run, wait()) : run())
        finish(reply)
        await showSuccess(success(reply))
        return true
      } catch (reason) {
        await tellFailure(reason)
        return false
      } finally {
        isBusy.value = false
      }
    })
  }

  return { isBusy, send }
}
