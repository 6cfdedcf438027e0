import { computed, inject, ref, type InjectionKey, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { apiClient } from '@/core/api/apiClient'
import { failureText, gotError, isOutcomeUnknown, logFailure, type Place } from '@/core/api/failures'
import { changing, isUnderWay } from '@/core/api/newestLoad'
import { showError, showUnsureOutcome, showSuccess, whileWaiting, type Message } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { useIsHere } from '@/core/router/useIsHere'
import { keepFocus } from '@/core/widgets/keepFocus'
import { cartRoute, serviceAddress } from '../addresses'
import { remembering } from '../order/orderUnderWay'
import { actionReply, wordsOf, type ActionReply } from './actionReply'

/** Returns the provider's message, or "Success!" if there is none. */
const replyText = (reply: ActionReply): Message =>
  wordsOf(reply) ? { markup: wordsOf(reply) } : translator.global.t('common.alerts.success')

/** Returns "Success", directly followed by the provider's text. */
export const successAndText = ({ text = '' }: ActionReply): Message => ({
  markup: translator.global.t('vps.common.success', { text }),
})

/** The injection key of a function that makes the service's view reload its data. */
export const outdateServiceKey: InjectionKey<() => void> = Symbol('outdateService')

export interface ActionRules {
  /** The text of the wait dialog. Without it, only the button shows that the action is running. */
  wait?: () => string
  /** Messages that replace the provider's own: plain text, or `{ markup }` if they include the provider's HTML. */
  success?: (reply: ActionReply) => Message
  failure?: (text: string) => Message
  /** The message for a refusal without a reason. */
  unexplained?: () => string
  /** The confirmation checkbox. It's cleared when the action succeeds or its outcome is unknown. */
  confirmation?: Ref<boolean>
  /** Runs as soon as the action succeeds. A form that must not be sent twice clears itself here. */
  onDone?: (reply: ActionReply) => void
  /** Reloads the sub-screen's own data when the action succeeds or its outcome is unknown. */
  reload?: () => Promise<void>
  /** Where the customer can check whether the action succeeded, if its outcome is unknown. */
  whereToLook?: Place
}

interface Request {
  method?: 'get' | 'post' | 'put' | 'delete'
  query?: Record<string, string>
}

/**
 * Prepares an action on a service. `send` runs it, reports the outcome in a dialog and resolves with whether it
 * succeeded. The customer's input stays in the form. A billed action opens the cart.
 */
export function useServiceAction(
  { module, id }: { module: string; id: string | number },
  action: string,
  {
    wait,
    success = replyText,
    failure = gotError,
    unexplained,
    confirmation = ref(false),
    onDone,
    reload,
    whereToLook = 'service',
  }: ActionRules = {},
) {
  const name = `${module} ${id} ${action}`
  const isSending = ref(false)
  const isBusy = computed(() => isSending.value || isUnderWay(name))
  const outdateService = inject(outdateServiceKey, () => undefined)
  const isHere = useIsHere()
  const router = useRouter()

  /** If the customer has left the page, the dialog's title names the service. */
  const title = () => (isHere() ? undefined : `${translator.global.t(`portal.kinds.${module}`)} ${id}`)
  const titled = (message: Message) => ({
    title: title(),
    ...(typeof message === 'string' ? { text: message } : message),
  })

  /** After a billed action, the button stays busy: another click would bill the customer again. */
  let isBilled = false

  function finish(reply: ActionReply) {
    console.info(`${module} ${action} success`)
    confirmation.value = false
    onDone?.(reply)
    outdateService()
    const invoices = reply.iids.length ? reply.iids : reply.invoice
    isBilled = invoices.length > 0
    // Open the cart right away, behind the success dialog, unless the customer has left the page. If the cart fails to
    // load, the router reports it.
    if (isBilled && isHere()) router.push(cartRoute(invoices)).catch(() => undefined)
  }

  async function tellFailure(reason: unknown) {
    logFailure(`${module} ${action} failed`, reason)
    if (!isOutcomeUnknown(reason)) {
      await showError(titled(failure(failureText(reason, unexplained?.()))))
      return
    }
    confirmation.value = false
    outdateService()
    // Stay busy until the screen shows whether the action worked, so that the customer doesn't repeat it.
    await Promise.all([reload?.(), showUnsureOutcome(reason, whereToLook, title())])
  }

  async function send(body?: object, { method = 'post', query = {} }: Request = {}) {
    if (isBusy.value) return false
    isSending.value = true
    const search = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    const address = serviceAddress(module, id, action) + (search.length ? `?${search.join('&')}` : '')
    const ask = () =>
      method === 'get' || method === 'delete'
        ? apiClient[method](address, actionReply)
        : apiClient[method](address, body, actionReply)
    // The name blocks a second run of this action, even after the customer has left and reopened the page. Actions that
    // use GET need `changing` anyway, because `apiClient` doesn't treat GET requests as changes.
    const change = () => changing(ask, name)
    // An action whose result is in the cart is billed. `remembering` makes the portal warn the customer if they reload
    // the page before the action ends.
    const request = () => (whereToLook.startsWith('cart') ? remembering(change) : change())
    return keepFocus(async () => {
      try {
        const reply = await (wait ? whileWaiting(request, wait()) : request())
        finish(reply)
        await Promise.all([reload?.(), showSuccess(titled(success(reply)))])
        return true
      } catch (reason) {
        await tellFailure(reason)
        return false
      } finally {
        isSending.value = isBilled
      }
    })
  }

  return { isBusy, send }
}
