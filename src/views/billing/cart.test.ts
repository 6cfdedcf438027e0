import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { requests, tellProvider } from '#tests/provider'

const press = async (name: string | RegExp) => userEvent.click(await screen.findByRole('button', { name }))
const sum = async (amount: string) =>
  waitFor(() => expect(screen.getByRole('status').textContent).toBe(amount))

describe('the cart', () => {
  it('keeps what the customer has taken out when he deletes another invoice', async () => {
    await openScreen('/cart')
    await userEvent.click(await screen.findByRole('checkbox', { name: /Domain renewal/ }))
    await sum('$114.50')
    await userEvent.click(screen.getAllByRole('button', { name: /Delete Invoice/ })[0]!)
    await press('Yes, Delete it.')
    await press('OK')
    await waitFor(() => expect(screen.getAllByRole('checkbox')).toHaveLength(2))
    expect(screen.getByRole('checkbox', { name: /Domain renewal/ })).toHaveProperty('checked', false)
    await sum('$94.50')
  })

  it('says that it could not be loaded, and shows the currency that will be paid', async () => {
    await openScreen('/cart')
    const currency = await screen.findByLabelText('Currency')
    tellProvider('fail', '/billing/cart')
    await userEvent.selectOptions(currency, 'EUR')
    await screen.findByRole('alert')
    await sum('$129.50')
    tellProvider('normal')
    await press('Try again')
    await sum('€116.55')
    expect(requests.at(-1)?.address).toBe('/billing/cart?currency=EUR')
  })

  it('offers prepaid funds alone when they cover the sum', async () => {
    await openScreen('/cart')
    await press('None')
    await userEvent.click(await screen.findByRole('checkbox', { name: /Domain renewal/ }))
    const ways = screen.getAllByRole('radio').filter(way => !way.hasAttribute('disabled'))
    expect(ways.map(way => way.closest('label')?.textContent)).toEqual([
      expect.stringMatching('Prepaid Funds'),
    ])
    await press('Pay Now $15.00')
    await screen.findByText(/returned from payment/i)
    await userEvent.click(screen.getAllByRole('link', { name: 'Cart' }).at(-1)!)
    await waitFor(() => expect(screen.getAllByRole('checkbox')).toHaveLength(2))
  })
})

describe('the way to a payment provider', () => {
  it('posts its form, also one with a field named "submit", and leaves the cart behind it', async () => {
    const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => undefined)
    await openScreen('/cart')
    await userEvent.click(await screen.findByRole('radio', { name: /Bitcoin/ }))
    await press(/Pay Now/)
    await waitFor(() => expect(submit).toHaveBeenCalledOnce())
    const form = submit.mock.contexts[0] as HTMLFormElement
    expect(Object.fromEntries(new FormData(form))).toMatchObject({ submit: 'pay' })
    expect(location.pathname).toMatch(/^\/cart\/INV/)
  })

  it('can not be bent to another address of the API', async () => {
    await openScreen('/pay/..%2Fservers%2F7/cancel%3Fx,2')
    await screen.findByRole('alert')
    const { address } = requests.find(request => request.address.startsWith('/pay'))!
    expect(address).toMatch(/^\/pay\/\.\.%2Fservers%2F7\/cancel%3Fx,2\?redirectUrl=/)
  })

  it.each([
    ['silent', /can't tell whether your payment went through/],
    ['normal', /paid already/],
  ] as const)('says why it ends here when the provider is %s', async (behaviour, text) => {
    if (behaviour !== 'normal') vi.useFakeTimers({ shouldAdvanceTime: true })
    tellProvider(behaviour, '/pay/')
    await openScreen('/pay/cc/INV1')
    if (behaviour !== 'normal') await vi.advanceTimersByTimeAsync(121_000)
    expect((await screen.findByRole('alert')).textContent).toMatch(text)
    vi.useRealTimers()
  })

  it.each([
    ['is not taken by a customer who has left', /Bitcoin/, '/invoices', /^\/invoices$/],
    ['tells him at the cart that he has paid', /Domain renewal/, '/cart', /^\/pay\/prepay\/INV\d+\/done$/],
  ])('%s', async (_, choice, next, end) => {
    const router = await openScreen('/cart')
    if (next === '/cart') await press('None')
    await userEvent.click(await screen.findByLabelText(choice))
    tellProvider('slow', '/pay/')
    vi.useFakeTimers({ shouldAdvanceTime: true })
    await press(/Pay Now/)
    await screen.findByText(/Creating Payment/i)
    await router.push(next)
    await vi.advanceTimersByTimeAsync(3100)
    vi.useRealTimers()
    await waitFor(() => expect(location.pathname).toMatch(end))
  })

  it('is over when the customer comes back', async () => {
    await openScreen('/pay/payssion/INV1/done')
    await screen.findByText(/returned from payment/i)
    expect(requests.filter(({ address }) => address.startsWith('/pay'))).toEqual([])
  })
})
