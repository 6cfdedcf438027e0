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

describe('an order at PayPal', () => {
  it('names what is paid, in the currency of the cart', async () => {
    const request = answerWith({ id: 'ORDER-1' })
    await expect(createPayPalOrder(order('x'.repeat(570)))).resolves.toBe('ORDER-1')
    const body = request.mock.calls[0]?.[1]?.body as string
    expect(JSON.parse(body)).toMatchObject({ amount: '12.50', currency: 'EUR', custom: 'x'.repeat(570) })
  })

  it('is not opened for more invoices than PayPal takes', async () => {
    const request = answerWith({ id: 'ORDER-1' })
    await expect(createPayPalOrder(order('x'.repeat(571)))).rejects.toThrow('Too many invoices selected')
    expect(request).not.toHaveBeenCalled()
  })

  it.each([
    [{ error: 'No such invoice' }, 'No such invoice'],
    [{ details: [{ issue: 'BAD', description: 'Sum is off' }], debug_id: 'x1' }, 'BAD Sum is off (x1)'],
    [{ status: 'odd' }, '{"status":"odd"}'],
  ])('that fails with %j says "%s"', async (answer, text) => {
    answerWith(answer)
    await expect(createPayPalOrder(order())).rejects.toThrow(text)
  })
})

describe('the money', () => {
  it.each([
    ['names neither a payment nor a fault', { status: 'odd' }],
    ['says that it was taken before', { details: [{ issue: 'ORDER_ALREADY_CAPTURED' }] }],
  ])('may have been taken when the answer %s', async (_, answer) => {
    answerWith(answer)
    const failure: unknown = await capturePayPalOrder({ orderID: 'ORDER-1' }, true).catch(
      (reason: unknown) => reason,
    )
    expect(isOutcomeUnknown(failure)).toBe(true)
  })

  it.each([
    ['a capture', unit('captures', 'COMPLETED'), {}, 'INV1,INV2'],
    ['an authorization', unit('authorizations', 'CREATED'), {}, 'INV1,INV2'],
    ['another way to pay after a declined balance', declined, {}, undefined],
  ])('ends with %s', async (_, answer, card, invoices) => {
    answerWith(answer)
    const payment = await capturePayPalOrder({ orderID: 'ORDER-1', ...card }, true)
    expect(payment?.custom_id).toBe(invoices)
  })

  it.each<[string, object, string, boolean?]>([
    ['a declined card', declined, 'No money (x2)'],
    ['a declined balance that nobody can replace', declined, 'No money (x2)', false],
    ...['DECLINED', 'FAILED', 'DENIED', 'VOIDED'].map((status): [string, object, string] => [
      status,
      unit('captures', status),
      `Transaction ${status}: P1`,
    ]),
  ])('is not called paid after %s', async (_, answer, text, isCard = true) => {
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

  /** Opens the cart, where PayPal is the preferred way to pay, and has the script draw its buttons. */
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

  it('follow the currency of the cart, and close it while the money is taken', async () => {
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

    // The warning outlives the choice of another way to pay.
    await userEvent.click(screen.getByRole('radio', { name: /Credit Card/ }))
    expect((await screen.findByRole('alert')).textContent).toMatch(/can't tell whether your payment went/)
    expect(isClosed()).toBe(false)
    // A second approval, which is refused, doesn't say that the first one came to nothing.
    await onApprove({ orderID })
    await screen.findByText(/cart has changed/)
    screen.getByText(/can't tell whether your payment went/)
    // What is left to pay, the provider knows.
    expect(requests.at(-1)?.address).toBe('/billing/cart?currency=EUR')
    await waitFor(() => expect(screen.getByRole('main').querySelector('[aria-busy=true]')).toBeNull())
  })

  it.each([
    ['checkbox', /Domain renewal/],
    ['button', 'None'],
  ])('take no money for a cart that was changed since by its %s %s', async (role, name) => {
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

  it('pay no invoice that is being deleted', async () => {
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

  it('let no invoice be deleted while they pay it', async () => {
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

  it('say so when their script is empty', async () => {
    await openCart()
    vi.stubGlobal('paypal', undefined)
    script()?.dispatchEvent(new Event('load'))
    await screen.findByText(/PayPal could not be loaded/)
  })
})
