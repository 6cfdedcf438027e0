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
import { outdateSearchIndex } from '@/core/shell/searchIndex'
import { focusHeading } from '@/core/widgets/focusHeading'
import { keepFocus } from '@/core/widgets/keepFocus'
import { useIsHere } from '@/core/router/useIsHere'
import { cartRoute, serviceAddress } from '../addresses'
import { invoiceIds } from '../invoices/invoiceIds'
import { isOrderUnderWay, placeInSight } from './orderUnderWay'
import './order.css'

/** A module's order, with the names that its fields have there. */
export type OrderRequest = object

const placement = { iids: invoiceIds, real_iids: invoiceIds, service_id: 0, success: false, continue: false }

/** What a placed order answers; some name just its invoice. */
const orderResult = readBy(answer => {
  const { iids, real_iids, service_id, ...verdict } = readAs(
    placement,
    isRecord(answer) ? answer : { iids: answer },
  )
  // Where there are both, the real ones are those to pay.
  const invoices = real_iids.length ? real_iids : iids
  const isPlaced = invoices.length > 0 || service_id > 0 || verdict.success || verdict.continue
  return { invoices, service_id, isPlaced, words: failureText(answer, '') }
})
type OrderResult = Read<typeof orderResult>

/** A validation may answer anything, and nothing too. */
const anyAnswer = readBy((answer): { answer: unknown } => ({ answer }))

interface OrderRules<Example extends object> {
  module: string
  /** Where the order is sent, when that is not the module's own `order`. */
  address?: () => string
  /** The order as the form stands now; the validation and the placement both send it. */
  order: (validateOnly: boolean) => OrderRequest
  validateWith?: 'put' | 'patch'
  /** The wait dialog's text during the validation; without one no dialog opens. */
  validationText?: string
  placementText?: string
  /** The validation has to say yes; elsewhere all but a no confirms the order. */
  needsYes?: boolean
  /** All but a no says that the order is placed, too; elsewhere that takes an invoice or a yes. */
  isPlacedByAny?: boolean
  /** What a validated order answers (see `readAs`). */
  example?: Example
  /** Takes over the order as the provider confirms it. */
  onValidated?: (result: Read<Example>) => void
  /** Where a placed order leads. */
  next?: (order: OrderResult) => string
  /** What a refusal is told in. */
  failure?: (reasons: string) => string
  /** Here a form marks the inputs that a refusal names, and takes over the fields that its validation brought back. */
  onRefused?: (refusal: unknown, fields: Partial<Read<Example>>) => void
}

/** A form, a confirmation, and the cart: the road of an order. */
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

  // A new step begins at its top, wherever the last one was left.
  watch(step, async () => {
    await nextTick()
    window.scrollTo(0, 0)
    focusHeading()
  })

  const ask = <Answer>(request: () => Promise<Answer>, text?: string) =>
    text === undefined ? request() : whileWaiting(request, text)

  /** A refusal that says nothing still needs a word. */
  function tellRefusal(refusal: unknown, fields: Partial<Read<Example>> = {}) {
    onRefused?.(refusal, fields)
    return showError(failure(failureText(refusal, translator.global.t('portal.failures.orderRefused'))))
  }

  /** After leaving the form the order is dropped, and its refusal is no news. */
  async function tellInvalid(reason: unknown) {
    if (!isHere()) return
    // Nothing was ordered yet: also what a server's own error says is put right in the form.
    const isSilent = isOutcomeUnknown(reason) && !ownWords(reason)
    await (isSilent ? showFailure(reason) : tellRefusal(reason, readParts(example, reason)))
  }

  /** Words alone are neither a yes nor a no: the customer reads them as they are, and may look at his cart. */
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

  /** A placed order always leaves the screen, and its button stays busy until then, so that nobody orders twice. */
  async function place() {
    if (isBusy.value) return
    isSending.value = true
    try {
      const request = () => apiClient.post(address(), order(false), orderResult)
      const placed = await placeInSight(() => ask(request, placementText))
      outdateSearchIndex()
      if (!placed.isPlaced && !isPlacedByAny) await tellUnclear(placed)
      // After leaving the page, or where the cart can't be loaded, a message tells it.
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
