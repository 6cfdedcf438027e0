import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { showError, showFailure, showOrderFailure, whileWaiting } from '@/core/dialogs/dialogs'
import { outdateSearchIndex } from '@/core/shell/searchIndex'
import { serviceAddress } from '../addresses'

/** What the provider answers to an order's validation and to its placement. */
export interface OrderResult {
  continue?: Verdict
  success?: Verdict
  /** The new invoices. */
  iids?: (number | string)[]
  errors?: string[]
  message?: string
}

type Verdict = boolean | number | string

/** The provider says yes as 1, "1" or true. */
export const isYes = (verdict?: Verdict) => verdict === true || String(verdict) === '1'

interface OrderRules<Result extends OrderResult> {
  module: string
  /** The order as the form stands now; the validation and the placement both send it. */
  order: (validateOnly: boolean) => object
  /** The wait dialog's text during the validation; without one no dialog opens. */
  validationText?: string
  placementText?: string
  /** Takes over the fields that the provider normalised, whatever its verdict. */
  onValidated?: (result: Result) => void
  isValid?: (result: Result) => boolean
  isPlaced?: (result: Result) => boolean
  invoiceIds?: (result: Result) => (number | string)[] | undefined
}

export const cartRoute = (ids: (number | string)[] = []) =>
  ids.length ? `/cart/${ids.map(encodeURIComponent).join(',')}` : '/cart'

/** A form, a confirmation, and the cart: the road of an order. */
export function useOrderFlow<Result extends OrderResult = OrderResult>({
  module,
  order,
  validationText,
  placementText,
  onValidated,
  isValid = result => isYes(result.continue),
  isPlaced = result => isYes(result.continue),
  invoiceIds = result => result.iids,
}: OrderRules<Result>) {
  const router = useRouter()
  const address = serviceAddress(module, 'order')
  const step = ref<'form' | 'order_confirm'>('form')
  const isBusy = ref(false)

  /** One request at a time, so that a double click orders once. */
  async function send(request: () => Promise<Result>, text?: string) {
    isBusy.value = true
    try {
      return await (text === undefined ? request() : whileWaiting(request, text))
    } finally {
      isBusy.value = false
    }
  }

  /** A refusal that says nothing still needs a word. */
  const tellRefusal = ({ errors, message }: OrderResult) =>
    showError(`Got error ${errors?.join('\n') || message || 'The provider did not accept this order.'}`)

  async function validate() {
    if (isBusy.value) return
    try {
      const result = await send(() => apiClient.put<Result>(address, order(true)), validationText)
      onValidated?.(result)
      if (isValid(result)) step.value = 'order_confirm'
      else await tellRefusal(result)
    } catch (failure) {
      logFailure(`${module} order validation failed`, failure)
      await showFailure(failure)
    }
  }

  /** A placed order always leaves the screen, so that nobody orders twice. */
  async function place() {
    if (isBusy.value) return
    try {
      const result = await send(() => apiClient.post<Result>(address, order(false)), placementText)
      if (!isPlaced(result)) {
        await tellRefusal(result)
        return
      }
      outdateSearchIndex()
      await router.push(cartRoute(invoiceIds(result)))
    } catch (failure) {
      logFailure(`${module} order failed`, failure)
      await showOrderFailure(failure, 'your cart and your list of services')
    }
  }

  return { step, isBusy, validate, place }
}
