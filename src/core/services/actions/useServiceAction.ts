import { computed, inject, ref, type InjectionKey, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { apiClient } from '@/core/api/apiClient'
import { failureText, gotError, isOutcomeUnknown, logFailure, type Place } from '@/core/api/failures'
import { changing, isUnderWay } from '@/core/api/newestLoad'
import { showError, showUnsureOutcome, showSuccess, whileWaiting, type Message } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { keepFocus } from '@/core/widgets/keepFocus'
import { useIsHere } from '@/core/router/useIsHere'
import { cartRoute, serviceAddress } from '../addresses'
import { remembering } from '../order/orderUnderWay'
import { actionReply, wordsOf, type ActionReply } from './actionReply'

/** The least that a customer reads is that it was done. */
const replyText = (reply: ActionReply): Message =>
  wordsOf(reply) ? { markup: wordsOf(reply) } : translator.global.t('common.alerts.success')

/** "Success", directly followed by them. */
export const successAndText = ({ text = '' }: ActionReply): Message => ({
  markup: translator.global.t('vps.common.success', { text }),
})

/** Tells the service's view that what it shows is outdated. */
export const outdateServiceKey: InjectionKey<() => void> = Symbol('outdateService')

export interface ActionRules {
  /** The wait dialog's text; without one the button alone shows that the action runs. */
  wait?: () => string
  /** What the customer reads in place of the provider's own words: plain text, or `{ markup }` with some of theirs. */
  success?: (reply: ActionReply) => Message
  failure?: (text: string) => Message
  /** The words for a refusal that has none. */
  unexplained?: () => string
  /** The box that the action waits for holds for one time, also where nobody can tell whether it was done. */
  confirmation?: Ref<boolean>
  /** Runs as soon as it is done. Here a form that must not act twice is emptied. */
  onDone?: (reply: ActionReply) => void
  /** Loads anew what the sub-screen shows of its own: when the action is done, and when nobody can tell whether it is. */
  reload?: () => Promise<void>
  /** Where the customer sees whether it was done, when no answer came. */
  whereToLook?: Place
}

interface Request {
  method?: 'get' | 'post' | 'put' | 'delete'
  query?: Record<string, string>
}

/**
 * Sends an action to a service and tells its outcome; yields whether it was done. What was typed stays. An action that
 * was billed leads to the cart.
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

  /** After leaving the page, the message names the service that it is about. */
  const title = () => (isHere() ? undefined : `${translator.global.t(`portal.kinds.${module}`)} ${id}`)
  const titled = (message: Message) => ({
    title: title(),
    ...(typeof message === 'string' ? { text: message } : message),
  })

  /** What was billed waits in the cart: another press would bill it once more. */
  let isBilled = false

  function finish(reply: ActionReply) {
    console.info(`${module} ${action} success`)
    confirmation.value = false
    onDone?.(reply)
    outdateService()
    const invoices = reply.iids.length ? reply.iids : reply.invoice
    isBilled = invoices.length > 0
    // The cart opens at once, below the dialog that tells the outcome, but not after leaving the page. The router
    // tells of a page that can't be loaded.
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
    // Busy until the screen shows whether it worked, so that nothing is done twice.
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
    // Some actions are sent with GET.
    const change = () => changing(ask, name)
    // What is billed is looked for in the cart, also after a reload.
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
