import { panelAddress } from '@/core/api/addresses'
import { isRecord, UnreadableAnswer } from '@/core/api/answers'
import { fetchInTime } from '@/core/api/fetchInTime'
import { must, readAs } from '@/core/api/readAs'

export interface PayPalOrder {
  amount: number
  currency: string
  items: object[]
  labels: string[]
}

/** A capture or authorization, successful or not. `custom_id` has the invoice labels. */
const payment = { status: must(''), id: '', custom_id: '' }

/** PayPal's answer, which the panel passes on: a created or paid order, or an error. */
const panelAnswer = {
  id: '',
  error: '',
  details: [{ issue: '', description: '' }],
  debug_id: '',
  purchase_units: [{ payments: { captures: [payment], authorizations: [payment] } }],
}

export interface Approval {
  orderID: string
  /** Present when the customer paid by card. */
  card?: unknown
}

const longestLabels = 570
const refusedStates = ['DECLINED', 'FAILED', 'DENIED', 'VOIDED']

async function askPanel(query: string, body?: object) {
  const response = await fetchInTime(`${panelAddress('payments', 'paypal_sdk.php')}?${query}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: body ? JSON.stringify(body) : null,
  })
  const answer: unknown = await response.json()
  if (!isRecord(answer)) throw new UnreadableAnswer('PayPal did not answer')
  return { ...readAs(panelAnswer, answer), asText: JSON.stringify(answer) }
}

/** Creates an order at PayPal and returns its id. Rejects with a message for the customer. */
export async function createPayPalOrder({ amount, currency, items, labels }: PayPalOrder): Promise<string> {
  const custom = labels.join(',')
  if (custom.length > longestLabels) {
    throw new Error('Too many invoices selected for PayPal.  Please choose fewer invoices.')
  }
  const returnURL = `${location.origin}/pay/paypal/${custom}/done`
  const answer = await askPanel('call=create', {
    amount: amount.toFixed(2),
    currency,
    items,
    custom,
    returnURL,
    cancelURL: returnURL,
  })
  console.info('PayPal create order response:', answer.asText)
  if (answer.id) return answer.id
  if (answer.error) throw new Error(answer.error)

  const [fault] = answer.details
  throw new Error(fault ? `${fault.issue} ${fault.description} (${answer.debug_id})` : answer.asText)
}

/** Rejects a payment that PayPal or the cart has refused. An `Error` would mean that the outcome is unknown. */
export function refusePayment(reason: string): never {
  const refusal: unknown = {
    message: `Sorry, your transaction could not be processed...\n\nError: ${reason}`,
  }
  throw refusal
}

/**
 * Captures the money of an approved order and returns the payment. Returns undefined if the customer can choose another
 * way to pay in PayPal's window. If the answer has neither a payment nor an error, the outcome is unknown.
 */
export async function capturePayPalOrder({ orderID, card }: Approval, canRestart: boolean) {
  const answer = await askPanel(`call=capture&order=${encodeURIComponent(orderID)}`)
  const [unit] = answer.purchase_units
  const taken = unit?.payments.captures[0] ?? unit?.payments.authorizations[0]
  const [fault] = answer.details

  if (fault?.issue === 'INSTRUMENT_DECLINED' && !card && canRestart) return undefined
  if (taken && !fault && !refusedStates.includes(taken.status)) return taken
  // The request was repeated on its way to PayPal. The first one has captured the money, so this is no refusal.
  if (fault?.issue === 'ORDER_ALREADY_CAPTURED') throw new UnreadableAnswer(answer.asText)
  if (taken) refusePayment(`Transaction ${taken.status}: ${taken.id}`)
  if (fault) refusePayment(`${fault.description} (${answer.debug_id})`)
  throw new UnreadableAnswer(answer.asText)
}
