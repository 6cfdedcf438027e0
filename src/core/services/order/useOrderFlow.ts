import { nextTick, ref, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { apiClient } from '@/core/api/apiClient'
import { failureText, gotError, isOutcomeUnknown, logFailure } from '@/core/api/failures'
import { orEmpty, readAs, readBy, readParts } from '@/core/api/readAs'
import { showError, showFailure, showOrderFailure, whileWaiting } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { outdateSearchIndex } from '@/core/shell/searchIndex'
import { focusHeading } from '@/core/widgets/focusHeading'
import { keepFocus } from '@/core/widgets/keepFocus'
import { cartRoute, serviceAddress } from '../addresses'
import './order.css'

const placement = { iids: [''], real_iids: [''], service_id: 0, success: false, continue: false }

/** An order counts as placed when invoices, a service or a yes come back; a text alone says why it isn't. */
const placedOrder = readBy(answer => {
  const { iids, real_iids, service_id, ...verdict } = readAs(placement, answer)
  // Where there are both, the real ones are those to pay.
  const invoices = real_iids.length ? real_iids : iids
  const isPlaced = invoices.length || service_id || verdict.success || verdict.continue
  return isPlaced ? { invoices, service_id } : undefined
})
type PlacedOrder = typeof placedOrder

interface OrderRules<Result extends object> {
  module: string
  /** Where the order is sent, when that is not the module's own `order`. */
  address?: () => string
  /** The order as the form stands now; the validation and the placement both send it. */
  order: (validateOnly: boolean) => object
  validateWith?: 'put' | 'patch'
  /** The wait dialog's text during the validation; without one no dialog opens. */
  validationText?: string
  placementText?: string
  /** Whatever comes back confirms the order, unless it says no; elsewhere it has to say yes. */
  isConfirmedByAny?: boolean
  /** What a validated order answers (see `readAs`). */
  example?: Result
  /** Takes over the order as the provider confirms it. */
  onValidated?: (result: Result) => void
  /** Where a placed order leads. */
  next?: (order: PlacedOrder) => string
  /** What a refusal is told in. */
  failure?: (reasons: string) => string
  /** Here a form marks the inputs that a refusal names, and takes over the fields that came back with it. */
  onRefused?: (refusal: unknown, fields: Partial<Result>) => void
}

/** A form, a confirmation, and the cart: the road of an order. */
export function useOrderFlow<Result extends object>({
  module,
  address = () => serviceAddress(module, 'order'),
  order,
  validateWith = 'put',
  validationText,
  placementText,
  isConfirmedByAny = false,
  example = {} as Result,
  onValidated,
  next = ({ invoices }) => cartRoute(invoices),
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

  const validated = isConfirmedByAny ? readBy(answer => readAs(example, answer)) : orEmpty(example)

  const ask = <Answer>(request: () => Promise<Answer>, text?: string) =>
    text === undefined ? request() : whileWaiting(request, text)

  /** A refusal that says nothing still needs a word. */
  function tellRefusal(refusal: unknown) {
    onRefused?.(refusal, readParts(example, refusal))
    return showError(failure(failureText(refusal, translator.global.t('portal.failures.orderRefused'))))
  }

  async function validate() {
    if (isBusy.value) return
    isBusy.value = true
    try {
      const request = () => apiClient[validateWith](address(), order(true), validated)
      onValidated?.(await ask(request, validationText))
      step.value = 'order_confirm'
    } catch (reason) {
      isBusy.value = false
      logFailure(`${module} order validation failed`, reason)
      await (isOutcomeUnknown(reason) ? showFailure(reason) : tellRefusal(reason))
    } finally {
      isBusy.value = false
    }
  }

  /** A placed order always leaves the screen, and its button stays busy until then, so that nobody orders twice. */
  async function place() {
    if (isBusy.value) return
    isBusy.value = true
    try {
      const placed = await ask(() => apiClient.post(address(), order(false), placedOrder), placementText)
      outdateSearchIndex()
      // Whoever has gone elsewhere meanwhile finds the order in his cart. The router tells of a page that can't be loaded.
      if (route.path === path) await router.push(next(placed)).catch(() => undefined)
    } catch (reason) {
      isBusy.value = false
      logFailure(`${module} order failed`, reason)
      await (isOutcomeUnknown(reason) ? showOrderFailure(reason, 'cartAndServices') : tellRefusal(reason))
    }
  }

  return { step, isBusy, validate: () => keepFocus(validate), place: () => keepFocus(place) }
}
