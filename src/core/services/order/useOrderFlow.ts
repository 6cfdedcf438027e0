import { nextTick, ref, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { asRecord, isRefusal, isYes } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { failureText, gotError, isOutcomeUnknown, logFailure } from '@/core/api/failures'
import { showError, showFailure, showOrderFailure, whileWaiting } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { outdateSearchIndex } from '@/core/shell/searchIndex'
import { focusHeading } from '@/core/widgets/focusHeading'
import { keepFocus } from '@/core/widgets/keepFocus'
import { cartRoute, serviceAddress } from '../addresses'
import './order.css'

/** What the provider answers to an order's validation and to its placement. */
export interface OrderResult {
  continue?: boolean | number | string
  success?: boolean | number | string
  /** The new invoices. */
  iids?: (number | string)[]
  errors?: string[]
  message?: string
}

/** A validated order may go on unless the answer says no. */
export const isAccepted = (result: OrderResult) =>
  !isRefusal(result) && (result.continue === undefined || isYes(result.continue))

interface OrderRules<Result extends OrderResult> {
  module: string
  /** Where the order is sent, when that is not the module's own `order`. */
  address?: () => string
  /** The order as the form stands now; the validation and the placement both send it. */
  order: (validateOnly: boolean) => object
  validateWith?: 'put' | 'patch'
  /** The wait dialog's text during the validation; without one no dialog opens. */
  validationText?: string
  placementText?: string
  /** Takes the validation's answer, where it may be anything or nothing. */
  readValidation?: (answer: Result | null) => Result
  /** Takes over the fields that the provider normalised, whatever its verdict. */
  onValidated?: (result: Result) => void
  isValid?: (result: Result) => boolean
  isPlaced?: (result: Result) => boolean
  /** Where a placed order leads. */
  next?: (result: Result) => string
  /** What a refusal is told in. */
  failure?: (reasons: string) => string
  /** Here a form marks the inputs that a refusal names. */
  onRefused?: (refusal: unknown) => void
}

/** A form, a confirmation, and the cart: the road of an order. */
export function useOrderFlow<Result extends OrderResult = OrderResult>({
  module,
  address = () => serviceAddress(module, 'order'),
  order,
  validateWith = 'put',
  validationText,
  placementText,
  readValidation = asRecord,
  onValidated,
  isValid = result => isYes(result.continue),
  isPlaced = result => isYes(result.continue),
  next = result => cartRoute(result.iids),
  failure = gotError,
  onRefused,
}: OrderRules<Result>) {
  const route = useRoute()
  const router = useRouter()
  const { path } = route
  const step = ref<'form' | 'order_confirm'>('form')
  const isBusy = ref(false)

  // A new step begins at its top, wherever the last one was left.
  watch(step, async () => {
    await nextTick()
    window.scrollTo(0, 0)
    focusHeading()
  })

  /** One request at a time, so that a double click orders once. */
  async function send(request: () => Promise<Result | null>, text?: string) {
    isBusy.value = true
    try {
      return await (text === undefined ? request() : whileWaiting(request, text))
    } finally {
      isBusy.value = false
    }
  }

  /** A refusal that says nothing still needs a word. */
  function tellRefusal(refusal: unknown) {
    onRefused?.(refusal)
    return showError(failure(failureText(refusal, translator.global.t('portal.failures.orderRefused'))))
  }

  async function validate() {
    if (isBusy.value) return
    try {
      const answer = await send(() => apiClient[validateWith](address(), order(true)), validationText)
      const result = readValidation(answer)
      onValidated?.(result)
      if (isValid(result)) step.value = 'order_confirm'
      else await tellRefusal(result)
    } catch (reason) {
      logFailure(`${module} order validation failed`, reason)
      if (isOutcomeUnknown(reason)) await showFailure(reason)
      else await tellRefusal(reason)
    }
  }

  /** A placed order always leaves the screen, so that nobody orders twice. */
  async function place() {
    if (isBusy.value) return
    try {
      const result = asRecord(await send(() => apiClient.post(address(), order(false)), placementText))
      if (!isPlaced(result)) {
        await tellRefusal(result)
        return
      }
      outdateSearchIndex()
      // Whoever has gone elsewhere meanwhile finds the order in his cart.
      if (route.path === path) await router.push(next(result))
    } catch (reason) {
      logFailure(`${module} order failed`, reason)
      if (isOutcomeUnknown(reason)) await showOrderFailure(reason, 'cartAndServices')
      else await tellRefusal(reason)
    }
  }

  return { step, isBusy, validate: () => keepFocus(validate), place: () => keepFocus(place) }
}
