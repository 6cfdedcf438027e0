import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { requests, tellProvider } from '#tests/provider'
import { isOutcomeUnknown } from '@/core/api/failures'
import { settings } from '@/core/settings'
import { capturePayPalOrder, createPayPalOrder } from './payPal'

const answerWith = (answer: unknown) => {
  const request = vi.fn<typeof fetch>(() => Promise.resolve(Response.json(answer)))
  vi.stubGlobal('fetch', request)
  return request
}
const order = (label = 'INV1') => ({ amount: 12.5, currency: 'EUR', items: [], labels: [label] })
const unit = (kind: string, status: string) => ({
  purchase_units: [{ payments: { [kind]: [{ id: 'P1', status, custom_id: 'INV1,INV2' }] } }],
})
const declined = { details: [{ issue: 'INSTRUMENT_DECLINED', description: 'No money' }], debug_id: 'x2' }

describe('createPayPalOrder', () => {
  it('sends the amount, currency and invoice labels', async () => {
    const request = answerWith({ id: 'ORDER-1' })
    await expect(createPayPalOrder(order('x'.repeat(570)))).resolves.toBe('ORDER-1')
    const body = request.mock.calls[0]?.[1]?.body as string
    expect(JSON.parse(body)).toMatchObject({ amount: '12.50', currency: 'EUR', custom: 'x'.repeat(570) })
  })

  it('rejects more invoices than PayPal accepts', async () => {
    const request = answerWith({ id: 'ORDER-1' })
    await expect(createPayPalOrder(order('x'.repeat(571)))).rejects.toThrow('Too many invoices selected')
    expect(request).not.toHaveBeenCalled()
  })

  it.each([
    [{ error: 'No such invoice' }, 'No such invoice'],
    [{ details: [{ issue: 'BAD', description: 'Sum is off' }], debug_id: 'x1' }, 'BAD Sum is off (x1)'],
    [{ status: 'odd' }, '{"status":"odd"}'],
  ])('rejects the answer %j with "%s"', async (answer, text) => {
    answerWith(answer)
    await expect(createPayPalOrder(order())).rejects.toThrow(text)
  })
})

describe('capturePayPalOrder', () => {
  it.each([
    ['contains neither a payment nor an error', { status: 'odd' }],
    ['says that the order was captured before', { details: [{ issue: 'ORDER_ALREADY_CAPTURED' }] }],
  ])('reports an unknown outcome if the answer %s', async (_, answer) => {
    answerWith(answer)
    const failure: unknown = await capturePayPalOrder({ orderID: 'ORDER-1' }, true).catch(
      (reason: unknown) => reason,
    )
    expect(isOutcomeUnknown(failure)).toBe(true)
  })

  it.each([
    ['a capture', unit('captures', 'COMPLETED'), {}, 'INV1,INV2'],
    ['an authorization', unit('authorizations', 'CREATED'), {}, 'INV1,INV2'],
    ['a declined balance that the customer can replace', declined, {}, undefined],
  ])('resolves after %s', async (_, answer, card, invoices) => {
    answerWith(answer)
    const payment = await capturePayPalOrder({ orderID: 'ORDER-1', ...card }, true)
    expect(payment?.custom_id).toBe(invoices)
  })

  it.each<[string, object, string, boolean?]>([
    ['a declined card', declined, 'No money (x2)'],
    ["a declined balance that can't be replaced", declined, 'No money (x2)', false],
    ...['DECLINED', 'FAILED', 'DENIED', 'VOIDED'].map((status): [string, object, string] => [
      status,
      unit('captures', status),
      `Transaction ${status}: P1`,
    ]),
  ])('rejects the payment after %s', async (_, answer, text, isCard = true) => {
    answerWith(answer)
    const approval = { orderID: 'ORDER-1', ...(isCard && { card: {} }) }
    const message = `Sorry, your transaction could not be processed...\n\nError: ${text}`
    await expect(capturePayPalOrder(approval, isCard)).rejects.toEqual({ message })
  })
})

describe("PayPal's buttons", () => {
  const render = vi.fn()
  type Checkout = { createOrder: () => Promise<string>; onApprove: (approval: object) => Promise<void> }
  const Buttons = vi.fn<(checkout: Checkout) => object>(() => ({ render }))
  const script = () => document.querySelector<HTMLScriptElement>('script[data-page-type=checkout]')

  /** Opens the cart, where PayPal is the preferred payment method, and waits until PayPal's script is requested. */
  async function openCart() {
    settings.paypalClientId = 'demo'
    vi.stubGlobal('paypal', { Buttons })
    await openScreen('/cart')
    await screen.findByRole('radio', { name: /PayPal/ })
    await waitFor(() => expect(script()).toBeTruthy())
  }
  const checkout = () => {
    script()?.dispatchEvent(new Event('load'))
    return Buttons.mock.lastCall![0]
  }

  it('reload for another currency, and block the cart during the payment', async () => {
    await openCart()
    const replaced = script()
    tellProvider('fail', '/billing/cart')
    await userEvent.selectOptions(screen.getByLabelText('Currency'), 'GBP')
    await screen.findByRole('alert')
    expect(script()).toBe(replaced)
    tellProvider('normal')
    await userEvent.selectOptions(screen.getByLabelText('Currency'), 'EUR')
    await waitFor(() => expect(script()?.src).toContain('currency=EUR'))
    replaced?.dispatchEvent(new Event('load'))
    expect(render).not.toHaveBeenCalled()
    const { createOrder, onApprove } = checkout()
    expect(render).toHaveBeenCalledOnce()

    const orderID = await createOrder()
    tellProvider('fail', 'paypal_sdk')
    const controls = [screen.getByLabelText('Currency'), screen.getByRole('radio', { name: /PayPal/ })]
    const isClosed = () => controls.every(control => control.closest('[inert=true]'))
    const captures = [onApprove({ orderID }), onApprove({ orderID })]
    await waitFor(() => expect(isClosed()).toBe(true))
    await Promise.all(captures)
    expect(requests.filter(({ address }) => address.includes('call=capture'))).toHaveLength(1)

    // The warning stays when the customer selects another payment method.
    await userEvent.click(screen.getByRole('radio', { name: /Credit Card/ }))
    expect((await screen.findByRole('alert')).textContent).toMatch(/can't tell whether your payment went/)
    expect(isClosed()).toBe(false)
    // The refusal of a second approval doesn't remove the warning about the first one.
    await onApprove({ orderID })
    await screen.findByText(/cart has changed/)
    screen.getByText(/can't tell whether your payment went/)
    // The cart was reloaded to show what is left to pay.
    expect(requests.at(-1)?.address).toBe('/billing/cart?currency=EUR')
    await waitFor(() => expect(screen.getByRole('main').querySelector('[aria-busy=true]')).toBeNull())
  })

  it.each([
    ['checkbox', /Domain renewal/],
    ['button', 'None'],
  ])('refuse a payment if the cart was changed in the meantime with its %s %s', async (role, name) => {
    await openCart()
    const { createOrder, onApprove } = checkout()
    const orderID = await createOrder()
    await userEvent.click(screen.getByRole(role, { name }))
    await onApprove({ orderID })
    expect((await screen.findByRole('alert')).textContent).toMatch(/cart has changed.*Nothing was paid/s)
    expect(requests.filter(({ address }) => address.includes('call=capture'))).toEqual([])
  })
  const askToDelete = async () =>
    userEvent.click(screen.getAllByRole('button', { name: /Delete Invoice/ })[0]!)
  const sentWith = (part: string) =>
    requests.filter(({ method, address }) => `${method} ${address}`.includes(part))

  it("don't pay an invoice that is being deleted", async () => {
    await openCart()
    const { createOrder, onApprove } = checkout()
    const orderID = await createOrder()
    tellProvider('silent', '/billing/invoices')
    await askToDelete()
    await press('Yes, delete it.')
    await onApprove({ orderID })
    expect((await screen.findByRole('alert')).textContent).toMatch(/Nothing was paid/)
    expect(sentWith('call=capture')).toEqual([])
  })

  it('prevent the deletion of an invoice that is being paid', async () => {
    await openCart()
    const { createOrder, onApprove } = checkout()
    const orderID = await createOrder()
    await askToDelete()
    tellProvider('silent', 'paypal_sdk')
    void onApprove({ orderID })
    await press('Yes, delete it.')
    expect(sentWith('call=capture')).toHaveLength(1)
    expect(sentWith('DELETE')).toEqual([])
  })

  it('show an error if their script is empty', async () => {
    await openCart()
    vi.stubGlobal('paypal', undefined)
    script()?.dispatchEvent(new Event('load'))
    await screen.findByText(/PayPal could not be loaded/)
  })
})
