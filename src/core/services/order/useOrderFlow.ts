import { computed, nextTick, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { isRecord, isYes } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText, gotError, isOutcomeUnknown, logFailure, ownWords } from '@/core/api/failures'
import { readAs, readBy, readParts, type Read } from '@/core/api/readAs'
import {
  showError,
  showFailure,
  confirm,
  showUnsureOutcome,
  showSuccess,
  whileWaiting,
} from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { useIsHere } from '@/core/router/useIsHere'
import { outdateSearchIndex } from '@/core/shell/searchIndex'
import { focusHeading } from '@/core/widgets/focusHeading'
import { keepFocus } from '@/core/widgets/keepFocus'
import { cartRoute, serviceAddress } from '../addresses'
import { invoiceIds } from '../invoices/invoiceIds'
import { isOrderUnderWay, placeInSight } from './orderUnderWay'
import './order.css'

/** An order with the module's own field names. */
export type OrderRequest = object

const placement = { iids: invoiceIds, real_iids: invoiceIds, service_id: 0, success: false, continue: false }

/** Reads the response to a placed order, which may be just an invoice id. */
const orderResult = readBy(answer => {
  const { iids, real_iids, service_id, ...verdict } = readAs(
    placement,
    isRecord(answer) ? answer : { iids: answer },
  )
  // If the response has both, the customer pays the invoices in `real_iids`.
  const invoices = real_iids.length ? real_iids : iids
  const isPlaced = invoices.length > 0 || service_id > 0 || verdict.success || verdict.continue
  return { invoices, service_id, isPlaced, words: failureText(answer, '') }
})
type OrderResult = Read<typeof orderResult>

/** The response to a validation can be anything, even empty. */
const anyAnswer = readBy((answer): { answer: unknown } => ({ answer }))

interface OrderRules<Example extends object> {
  module: string
  /** The URL to send the order to, if it isn't the module's own `order`. */
  address?: () => string
  /** Returns the order as currently entered, for the validation and for the placement. */
  order: (validateOnly: boolean) => OrderRequest
  validateWith?: 'put' | 'patch'
  /** The text of the wait dialog during the validation. Without it, no dialog opens. */
  validationText?: string
  placementText?: string
  /** The validation must return a positive `continue`. By default, any response but a refusal accepts the order. */
  needsYes?: boolean
  /** Any response but a refusal means a placed order. By default, it must name an invoice or a service, or say yes. */
  isPlacedByAny?: boolean
  /** An example of the response to a validation (see `readAs`). */
  example?: Example
  /** Receives the order as the provider has confirmed it. */
  onValidated?: (result: Read<Example>) => void
  /** Returns the route to open after the order is placed. */
  next?: (order: OrderResult) => string
  /** Returns the error message for the reasons of a refusal. */
  failure?: (reasons: string) => string
  /** Lets the form mark the inputs that a refusal names, and adopt fields that the validation has returned. */
  onRefused?: (refusal: unknown, fields: Partial<Read<Example>>) => void
}

/** Leads the customer through an order: from the form to the confirmation, and then to the cart. */
export function useOrderFlow<Example extends object>({
  module,
  address = () => serviceAddress(module, 'order'),
  order,
  validateWith = 'put',
  validationText,
  placementText,
  needsYes = false,
  isPlacedByAny = false,
  example = {} as Example,
  onValidated,
  next = ({ invoices }) => cartRoute(invoices),
  failure = gotError,
  onRefused,
}: OrderRules<Example>) {
  const router = useRouter()
  const step = ref<'form' | 'order_confirm'>('form')
  const isSending = ref(false)
  const isBusy = computed(() => isSending.value || isOrderUnderWay())

  const isHere = useIsHere()

  // Start each step at the top of the page, even if the customer had scrolled down in the previous one.
  watch(step, async () => {
    await nextTick()
    window.scrollTo(0, 0)
    focusHeading()
  })

  const ask = <Answer>(request: () => Promise<Answer>, text?: string) =>
    text === undefined ? request() : whileWaiting(request, text)

  /** Shows the reasons of a refusal, or a general message if it has none. */
  function tellRefusal(refusal: unknown, fields: Partial<Read<Example>> = {}) {
    onRefused?.(refusal, fields)
    return showError(failure(failureText(refusal, translator.global.t('portal.failures.orderRefused'))))
  }

  /** Reports a failed validation, unless the customer has left the form and so given up the order. */
  async function tellInvalid(reason: unknown) {
    if (!isHere()) return
    // Nothing has been ordered yet. So a server error with a message counts as a refusal, and the customer can correct
    // the form.
    const isSilent = isOutcomeUnknown(reason) && !ownWords(reason)
    await (isSilent ? showFailure(reason) : tellRefusal(reason, readParts(example, reason)))
  }

  /** Handles a response that neither accepts nor refuses the order: shows its text, and a button to the cart. */
  async function tellUnclear({ words }: OrderResult) {
    isSending.value = false
    if (!words) return showUnsureOutcome(null, 'cartAndServices')
    const confirmText = translator.global.t('common.menu.cart')
    const goesOn = await confirm({ icon: 'info', text: words, confirmText, cancelText: 'OK' })
    if (goesOn) await router.push(cartRoute()).catch(() => undefined)
  }

  async function validate() {
    if (isBusy.value) return
    isSending.value = true
    try {
      const { answer } = await ask(
        () => apiClient[validateWith](address(), order(true), anyAnswer),
        validationText,
      )
      const verdict = isRecord(answer) ? answer : {}
      if (needsYes && !isYes(verdict.continue)) {
        await tellInvalid(verdict)
        return
      }
      onValidated?.(readAs(example, answer))
      step.value = 'order_confirm'
    } catch (reason) {
      isSending.value = false
      logFailure(`${module} order validation failed`, reason)
      await tellInvalid(reason)
    } finally {
      isSending.value = false
    }
  }

  /** Places the order. The button stays busy until the next page opens, so that the customer can't order twice. */
  async function place() {
    if (isBusy.value) return
    isSending.value = true
    try {
      const request = () => apiClient.post(address(), order(false), orderResult)
      const placed = await placeInSight(() => ask(request, placementText))
      outdateSearchIndex()
      if (!placed.isPlaced && !isPlacedByAny) await tellUnclear(placed)
      // Show a dialog if the customer has left the page or the next one fails to open.
      else if (!isHere() || (await router.push(next(placed)).catch(() => true)))
        await showSuccess(translator.global.t('portal.order.placed'))
    } catch (reason) {
      isSending.value = false
      logFailure(`${module} order failed`, reason)
      await (isOutcomeUnknown(reason) ? showUnsureOutcome(reason, 'cartAndServices') : tellRefusal(reason))
    }
  }

  return { step, isBusy, validate: () => keepFocus(validate), place: () => keepFocus(place) }
}
