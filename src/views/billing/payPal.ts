import { panelAddress } from '@/core/api/addresses'
import { asRecord, UnreadableAnswer } from '@/core/api/answers'
import { fetchInTime } from '@/core/api/fetchInTime'

/** What the cart hands to PayPal. */
export interface PayPalOrder {
  amount: number
  currency: string
  items: object[]
  labels: string[]
}

interface PayPalFault {
  issue?: string
  description?: string
  debug_id?: string
}

export interface PaymentRecord {
  status: string
  id: string
  custom_id: string
}

interface PanelAnswer {
  id?: string
  error?: string
  details?: PayPalFault[]
  debug_id?: string
  purchase_units?: { payments?: { captures?: PaymentRecord[]; authorizations?: PaymentRecord[] } }[]
}

export interface Approval {
  orderID: string
  /** Present when the customer paid by card. */
  card?: unknown
}

const longestLabels = 570
const refusedStates = ['DECLINED', 'FAILED', 'DENIED', 'VOIDED']

async function askPanel(query: string, body?: object): Promise<PanelAnswer> {
  const response = await fetchInTime(`${panelAddress('payments', 'paypal_sdk.php')}?${query}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: body ? JSON.stringify(body) : null,
  })
  return asRecord((await response.json()) as PanelAnswer | null)
}

/** Opens an order at PayPal and yields its id; rejects with what the customer should read. */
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
  console.info('PayPal create order response:', answer)
  if (answer.id) return answer.id
  if (answer.error) throw new Error(answer.error)

  const [fault] = answer.details ?? []
  throw new Error(
    fault
      ? `${fault.issue ?? ''} ${fault.description ?? ''} (${answer.debug_id ?? ''})`
      : JSON.stringify(answer),
  )
}

/** Ends a payment that PayPal, or the cart, has refused. */
export function refusePayment(reason: string): never {
  const refusal: unknown = {
    message: `Sorry, your transaction could not be processed...\n\nError: ${reason}`,
  }
  throw refusal
}

/**
 * Takes the money of an approved order and yields its payment. Nothing comes back when the customer can choose
 * another way to pay there. An answer that names neither a payment nor a fault leaves open whether money was taken.
 */
export async function capturePayPalOrder(
  { orderID, card }: Approval,
  canRestart: boolean,
): Promise<PaymentRecord | undefined> {
  const answer = await askPanel(`call=capture&order=${encodeURIComponent(orderID)}`)
  const [unit] = answer.purchase_units ?? []
  const payment = unit?.payments?.captures?.[0] ?? unit?.payments?.authorizations?.[0]
  const [fault] = answer.details ?? []

  if (fault?.issue === 'INSTRUMENT_DECLINED' && !card && canRestart) return undefined
  if (payment && !fault && !refusedStates.includes(payment.status)) return payment
  if (payment) refusePayment(`Transaction ${payment.status}: ${payment.id}`)
  if (fault) refusePayment(`${fault.description ?? ''} (${answer.debug_id ?? ''})`)
  throw new UnreadableAnswer(JSON.stringify(answer))
}
