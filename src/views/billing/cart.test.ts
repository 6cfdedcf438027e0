import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { accountOf } from '#fake-provider/records/account'
import { addInvoice, labelOf, payInvoices, unpaidOf } from '#fake-provider/records/billing'
import { closePortal, openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, tellProvider } from '#tests/provider'
import { newestLoad } from '@/core/api/newestLoad'
import { useAuthStore } from '@/core/stores/authStore'
import { fetchCart } from './fetchCart'

const choose = async (name: RegExp) => userEvent.click(await screen.findByRole('radio', { name }))
const sum = async (amount: string) =>
  waitFor(() => expect(screen.getByText(amount, { selector: '[role=status]' })).toBeTruthy())
const payments = () => requests.filter(({ address }) => address.startsWith('/pay'))

/** Signs a customer in, with the labels of his unpaid invoices: a VPS, a domain and a server. */
function signIn() {
  const session = signInAs('kim')
  return { session, labels: unpaidOf(session).map(labelOf) }
}
type SignedIn = ReturnType<typeof signIn>

/** What another tab of this customer's says of his payments. */
function tellOpenPayments(open: object) {
  const key = `customer ${useAuthStore().user.account_id} payments`
  localStorage.setItem(key, JSON.stringify(open))
  dispatchEvent(new StorageEvent('storage', { key }))
  return key
}

/** Answers the addresses that hold a text in the provider's place. */
function answerAt(part: string, answer: unknown) {
  const ask = fetch
  vi.stubGlobal('fetch', (address: string, request?: RequestInit) =>
    address.includes(part) ? Promise.resolve(Response.json(answer)) : ask(address, request),
  )
}

describe('the cart', () => {
  it('keeps what the customer has taken out, and never charges what he has deleted', async () => {
    const [first, , last] = unpaidOf(signIn().session).map(({ id }) => `/billing/invoices/${id}`)
    await openScreen('/cart', { as: null })
    await userEvent.click(await screen.findByRole('checkbox', { name: /Domain renewal/ }))
    await sum('$169.00')
    const remove = async (position = 0) => {
      await userEvent.click(screen.getAllByRole('button', { name: /Delete Invoice/ })[position]!)
      await press('Yes, delete it.')
    }
    // Without an answer it may be deleted.
    tellProvider('fail', '/billing')
    await remove()
    await screen.findByText(/can't tell whether this went through/)
    await press('OK')
    await sum('$149.00')
    tellProvider('normal')
    await press('Try again')
    await sum('$169.00')

    tellProvider('fail', '/billing/cart')
    await remove()
    await press('OK')
    await sum('$149.00')
    expect(screen.getAllByRole('checkbox')).toHaveLength(2)
    expect(screen.getByRole('checkbox', { name: /Domain renewal/ })).toHaveProperty('checked', false)

    tellProvider('refuse', '/billing/invoices')
    await remove(1)
    await screen.findByText('Got error This is not possible now.')
    expect(screen.getAllByRole('checkbox')).toHaveLength(2)
    const deletions = requests.filter(({ method }) => method === 'DELETE')
    expect(deletions.map(({ address }) => address)).toEqual([first, first, last])
  })

  it('says that it could not be loaded, and keeps what it showed', async () => {
    await openScreen('/cart')
    const currency = await screen.findByLabelText('Currency')
    tellProvider('fail', '/billing/cart')
    await userEvent.selectOptions(currency, 'EUR')
    await screen.findByRole('alert')
    await sum('$184.00')
    tellProvider('normal')
    await press('Try again')
    await sum('€165.60')
    expect(requests.at(-1)?.address).toBe('/billing/cart?currency=EUR')
  })

  it.each([{}, [], 'Maintenance', { error: 'Database is down' }, { invrows: null }])(
    'is not called empty when the provider answers %j',
    async odd => {
      answerAt('/billing/cart', odd)
      await expect(fetchCart()).rejects.toBeTruthy()
    },
  )

  it('neither adds up nor pays an invoice that it could not read whole', async () => {
    const { session, labels } = signIn()
    const [unread, domain] = unpaidOf(session)
    unread!.amount = NaN
    Object.assign(domain!, { module: '', amount: 1234.5 })
    const router = await openScreen('/cart', { as: null })
    await sum('$1383.50')
    await screen.findByText(/could not be loaded whole/)
    expect(screen.getByRole('row', { name: /KVM Linux/ }).textContent).toMatch('–')
    expect(screen.getByRole('checkbox', { name: /KVM Linux/ })).toHaveProperty('disabled', true)
    await userEvent.click(screen.getAllByRole('button', { name: 'All' }).at(-1)!)
    await sum('$1383.50')
    await choose(/Credit Card/)

    await router.push(`/pay/cc/${labels.join(',')}`)
    await screen.findByText(/could not be loaded whole/)
    expect(screen.queryByRole('button', { name: /Pay Now/ })).toBeNull()

    await router.push('/cart')
    await choose(/Credit Card/)
    await press('Pay Now $1383.50')
    await screen.findByText(`Invoice(s): ${labels.slice(1).join(',')}`)
  })

  it('pays nothing while it changes', async () => {
    await openScreen('/cart')
    await press('None')
    expect(screen.getByRole('radio', { name: /Credit Card.*choose an invoice/ })).toHaveProperty(
      'disabled',
      true,
    )
    await press('Active')
    await choose(/Credit Card/)
    const button = screen.getByRole('button', { name: 'Pay Now $184.00' })
    tellProvider('silent', '/billing/cart')
    await userEvent.selectOptions(screen.getByLabelText('Filter'), '30 Days')
    expect(requests.at(-1)?.address).toBe('/billing/cart?invoice_days=30')
    expect(button).toHaveProperty('disabled', true)
  })

  it('offers nothing that was paid in another tab, and keeps what was taken out', async () => {
    const { session, labels } = signIn()
    await openScreen('/cart', { as: null })
    await userEvent.click(await screen.findByRole('checkbox', { name: /Domain renewal/ }))
    await sum('$169.00')
    payInvoices(session, labels.slice(0, 1), 2)
    document.dispatchEvent(new Event('visibilitychange'))
    await sum('$149.00')
  })

  it.each([
    ['another tab has heard of its end', true],
    ['the customer wants to pay again', false],
  ])('offers nothing whose payment has arrived when %s', async (_, isHeardElsewhere) => {
    const { session, labels } = signIn()
    await openScreen('/cart', { as: null })
    await sum('$184.00')
    tellOpenPayments({ [labels[0]!]: {} })
    await sum('$164.00')
    await screen.findByText(/can't tell/)
    await waitFor(() => expect(document.querySelector('[aria-busy=true]')).toBeNull())
    payInvoices(session, labels.slice(0, 1), 2)
    if (isHeardElsewhere) tellOpenPayments({})
    else await press('Pay again')
    await waitFor(() => expect(screen.getAllByRole('checkbox')).toHaveLength(2))
    await sum('$164.00')
  })

  it('deletes no invoice whose payment is on its way, also where that began behind the question', async () => {
    const { labels } = signIn()
    await openScreen('/cart', { as: null })
    const [button, other] = await screen.findAllByRole('button', { name: /Delete Invoice/ })
    await userEvent.click(button!)
    tellOpenPayments({ [labels[0]!]: {} })
    await press('Yes, delete it.')
    await waitFor(() => expect(button).toHaveProperty('disabled', true))
    expect(other).toHaveProperty('disabled', false)
    expect(requests.filter(({ method }) => method === 'DELETE')).toEqual([])
    await press('Pay again')
    expect(button).toHaveProperty('disabled', false)
  })

  it('comes to rest beside a tab of another release, which writes of payments in its own form', async () => {
    const { labels } = signIn()
    await openScreen('/cart', { as: null })
    await screen.findAllByRole('checkbox')
    const told = { [labels[0]!]: { isBack: true } }
    const key = tellOpenPayments(told)
    await waitFor(() =>
      expect(requests.filter(({ address }) => address.startsWith('/billing/cart'))).toHaveLength(2),
    )
    await waitFor(() => expect(screen.getByRole('main').querySelector('[aria-busy=true]')).toBeNull())
    // That tab would load and write anew whenever this one does.
    expect(localStorage.getItem(key)).toBe(JSON.stringify(told))
  })

  it('takes no payment for ended whose invoice is too old for its filter', async () => {
    const { session, labels } = signIn()
    unpaidOf(session)[0]!.date = '2020-01-01'
    await openScreen('/cart', { as: null })
    await sum('$184.00')
    tellOpenPayments({ [labels[0]!]: {} })
    const filter = await screen.findByLabelText('Filter')
    await userEvent.selectOptions(filter, '1 Year')
    await waitFor(() => expect(screen.getAllByRole('checkbox')).toHaveLength(2))
    await userEvent.selectOptions(filter, 'All Days')
    await screen.findByText(/can't tell/)
    await sum('$164.00')
  })

  it('begins with the preferred way to pay, but charges no card that is not verified', async () => {
    const { session } = signIn()
    const { data } = accountOf(session)
    data.payment_method = 'cc0'
    // Another card is verified, but isn't the one that will be charged.
    data.ccs[1] = { ...data.ccs[0]!, cc: '************1881' }
    Object.assign(data.ccs[0]!, { verified: '0' })
    await openScreen('/cart', { as: null })
    await waitFor(() =>
      expect(screen.getByRole('radio', { name: /Credit Card/ })).toHaveProperty('checked', true),
    )
    expect(screen.getByRole('button', { name: /Pay Now/ })).toHaveProperty('disabled', true)
    screen.getByText(/Validate the credit card first/)
  })

  it('follows its address to another invoice, whatever was chosen before', async () => {
    const { session } = signIn()
    const router = await openScreen('/cart', { as: null })
    await sum('$184.00')
    await press('None')
    const id = addInvoice(session, { module: 'vps', service: 12, amount: 7, description: 'More disk' })
    await router.push(`/cart/${id}`)
    await sum('$7.00')
    // The service runs already: nothing waits for its activation.
    expect(screen.queryByText(/Thank you for your order/)).toBeNull()
  })

  it('names no number of products to whoever has none', async () => {
    const session = signInAs('new')
    addInvoice(session, { module: 'vps', service: 12, amount: 7, description: 'A first server' })
    await openScreen('/cart', { as: null })
    await sum('$7.00')
    expect(screen.queryByText('# of Products')).toBeNull()
  })

  it('is left for the billing address, and found again with its invoices', async () => {
    const { labels } = signIn()
    const router = await openScreen(`/cart/${labels[0]!}`, { as: null })
    await userEvent.click(await screen.findByRole('link', { name: /Update Info/ }))
    await press('Update Info')
    await screen.findByText('Success!')
    await userEvent.click(screen.getAllByRole('link', { name: 'Cart' }).at(-1)!)
    await waitFor(() => expect(router.currentRoute.value.path).toBe(`/cart/${labels[0]!}`))
  })

  it('is reached from an order with the invoices of the ordered service', async () => {
    const { session, labels } = signIn()
    addInvoice(session, { module: 'servers', service: 4004, amount: 99, description: 'Another server' })
    addInvoice(session, { module: 'vps', service: 4003, amount: 7, description: 'Another kind' })
    await openScreen('/order_needs_payment/SERVICEservers4003', { as: null })
    await screen.findByText(/Dedicated server/)
    await sum('$149.00')
    expect(screen.getByRole('link', { name: 'Pay Now' }).getAttribute('href')).toBe(`/cart/${labels[2]!}`)
  })
})

describe('a payment', () => {
  it('that ends at once is told with its invoices', async () => {
    const { labels } = signIn()
    await openScreen('/cart', { as: null })
    await press('None')
    await userEvent.click(await screen.findByRole('checkbox', { name: /Domain renewal/ }))
    await choose(/Prepaid Funds/)
    await press('Pay Now $15.00')
    await screen.findByText('Payment Successful!')
    screen.getByText(`Invoice(s): ${labels[1]!}`)
    const back = encodeURIComponent(`${location.origin}/pay/prepay/${labels[1]!}/done`)
    expect(payments().map(({ address }) => address)).toEqual([
      `/pay/prepay/${labels[1]!}?redirectUrl=${back}`,
    ])
  })

  it('that was made is not asked for again while its money is on its way', async () => {
    await openScreen('/cart')
    answerAt('/pay/', { type: 'single' })
    await choose(/Credit Card/)
    await press(/Pay Now/)
    await screen.findByText('Payment Successful!')
    await userEvent.click(screen.getByRole('link', { name: 'Back to Cart' }))
    expect((await screen.findByRole('alert')).textContent).toMatch(/on its way.*INV/)
    await sum('$0.00')
  })

  it('keeps its button busy until its own page stands', async () => {
    const router = await openScreen('/cart')
    await choose(/Credit Card/)
    let arrive = () => {}
    const stop = router.beforeResolve(() => new Promise<void>(resolve => (arrive = resolve)))
    const button = screen.getByRole<HTMLButtonElement>('button', { name: /Pay Now/ })
    await userEvent.click(button)
    const isBusy = button.disabled
    stop()
    arrive()
    expect(isBusy).toBe(true)
    await screen.findByText('Payment Successful!')
    expect(payments().map(({ address }) => address)).toEqual([
      expect.stringMatching(/^\/pay\/cc\/INV\d+,INV\d+,INV\d+\?/),
    ])
  })

  it('is not sent by an address alone, but by its button', async () => {
    const { labels } = signIn()
    await openScreen(`/pay/prepay/${labels[0]!}`, { as: null })
    await screen.findByRole('button', { name: 'Pay Now $20.00 Prepaid Funds' })
    expect(payments()).toEqual([])
    await press(/Pay Now/)
    await screen.findByText('Payment Successful!')
    expect(payments()).toHaveLength(1)
  })

  it('costs the same on its own page as in the cart, in the currency that was chosen', async () => {
    await openScreen('/cart')
    await userEvent.selectOptions(await screen.findByLabelText('Currency'), 'EUR')
    await sum('€165.60')
    await choose(/Credit Card/)
    tellProvider('refuse', '/pay/')
    await press('Pay Now €165.60')
    await screen.findByText(/not possible now/)
    await screen.findByRole('button', { name: /Pay Now €165.60/ })
    await userEvent.click(screen.getAllByRole('link', { name: 'Cart' }).at(-1)!)
    await sum('€165.60')
  })

  it('can not be bent to another address of the API', async () => {
    const { labels } = signIn()
    await openScreen(`/pay/..%2Fservers%2F7/${labels[0]!},${labels[2]!}`, { as: null })
    await screen.findByText(/not available/)
    expect(screen.queryByRole('button', { name: /Pay Now/ })).toBeNull()
  })

  it.each([
    ['a refusal', /paid already/, ({ session, labels }: SignedIn) => payInvoices(session, labels, 2)],
    ['no answer', /can't tell whether your payment went through/, () => tellProvider('fail', '/pay/')],
  ])('is told after %s, and not sent again by going back', async (_, words, prepare) => {
    const customer = signIn()
    const router = await openScreen('/cart', { as: null })
    await choose(/Credit Card/)
    prepare(customer)
    await press(/Pay Now/)
    expect((await screen.findByRole('alert')).textContent).toMatch(words)
    await router.push('/invoices')
    router.back()
    expect((await screen.findByRole('alert')).textContent).toMatch(words)
    await screen.findByText(/To Be Paid|nothing left to pay/)
    expect(screen.queryByRole('button', { name: /Pay Now/ })).toBeNull()
    expect(payments()).toHaveLength(1)
  })

  it.each([
    [
      'on its success screen, where he waits at the cart',
      /Domain renewal/,
      '/cart',
      '/payment_success',
      /INV/,
    ],
    [
      'by a dialog, where he is elsewhere',
      /Domain renewal/,
      '/prepays',
      '/prepays',
      /Payment Successful!.*INV/,
    ],
    ['to nobody else, when he has signed out', /Domain renewal/, '/logout', '/login', undefined],
    ['to nobody, where another page was yet to come', /Bitcoin/, '/prepays', '/prepays', undefined],
  ])('is told %s', async (_, choice, next, end, words) => {
    const router = await openScreen('/cart')
    if (choice.source !== 'Bitcoin') await press('None')
    await userEvent.click(await screen.findByLabelText(choice))
    if (choice.source !== 'Bitcoin') await choose(/Prepaid Funds/)
    tellProvider('slow', '/pay/')
    vi.useFakeTimers({ shouldAdvanceTime: true })
    await press(/Pay Now/)
    await screen.findByText(/Creating Payment/i)
    await router.push(next)
    if (next === '/cart') {
      const button = await screen.findByRole('radio', { name: /Prepaid Funds/, hidden: true })
      expect(button.closest('[inert]')).toBeTruthy()
    }
    await vi.advanceTimersByTimeAsync(3100)
    vi.useRealTimers()
    await waitFor(() => expect(location.pathname).toBe(end))
    if (words) await waitFor(() => expect(document.body.textContent).toMatch(words))
    else expect(screen.queryByRole('dialog')).toBeNull()
  })

  it('outdates what was asked before its end, also the list of invoices that he has gone to', async () => {
    const { labels } = signIn()
    const router = await openScreen('/cart', { as: null })
    await choose(/Credit Card/)
    let pay = () => {}
    const ask = fetch
    vi.stubGlobal('fetch', async (address: string, request?: RequestInit) => {
      if (address.includes('/pay/')) await new Promise<void>(resolve => (pay = resolve))
      return ask(address, request)
    })
    await press(/Pay Now/)
    await screen.findByText(/Creating Payment/)
    await router.push('/invoices')
    await screen.findByRole('row', { name: /Domain renewal/ })

    let answerOld = () => {}
    const request = vi.fn(() => new Promise<void>(resolve => (answerOld = resolve)))
    const loaded = newestLoad()(request)
    pay()
    await screen.findByText(`Invoice(s): ${labels.join(',')}`)
    answerOld()
    await waitFor(() => expect(request).toHaveBeenCalledTimes(2))
    answerOld()
    await loaded
    await screen.findByRole('row', { name: /Domain renewal.*Payment of/ })
  })

  it.each([
    ['runs', 'silent', /Creating Payment/],
    ['got no answer', 'fail', /can't tell/],
  ] as const)(
    'that %s is not forgotten when the page is reloaded, or its tab closed',
    async (_, behaviour, words) => {
      await openScreen('/cart')
      await choose(/Credit Card/)
      tellProvider(behaviour, '/pay/')
      await press(/Pay Now/)
      await screen.findByText(words)
      closePortal()
      await openScreen('/cart', { as: null })
      expect((await screen.findByRole('alert')).textContent).toMatch(/can't tell.*INV/)
      closePortal()
      sessionStorage.clear()
      await openScreen('/cart', { as: null })
      expect((await screen.findByRole('alert')).textContent).toMatch(/can't tell.*INV/)
      await useAuthStore().logout()
      expect(Object.keys(localStorage)).toEqual([])
    },
  )

  it("is not offered again after the server's own error", async () => {
    await openScreen('/cart')
    await choose(/Payssion/)
    tellProvider('crash', '/pay/')
    await press(/Pay Now/)
    await screen.findByText(/gone away\.\s+We can't tell/)
    await press('OK')
    await screen.findByRole('button', { name: 'Pay again' })
    expect(screen.queryByRole('button', { name: /Pay Now/ })).toBeNull()
  })

  it('that was refused with its session can be made after the next sign-in', async () => {
    const { session } = signIn()
    await openScreen('/cart', { as: null })
    await choose(/Credit Card/)
    provider.sessions.delete(session.id)
    await press(/Pay Now/)
    await screen.findByText(/session has expired/)
    provider.sessions.set(session.id, session)
    const auth = useAuthStore()
    auth.setOAuthSession({ sessionId: session.id, account_id: session.customer.account_id })
    await auth.returnToScreen()
    await press(/Pay Now/)
    await screen.findByText('Payment Successful!')
  })

  it.each([
    ['can be made anew when it was refused', 401, false, /Pay Now/],
    ['can be made anew when it is refused after the next sign-in', 401, true, /Pay Now/],
    ['stays open when it was granted', 200, false, /Pay again/],
    ["stays open after the server's own error", 500, true, /Pay again/],
  ])('whose session another request has ended %s', async (_, status, isLate, next) => {
    const { session } = signIn()
    await openScreen('/cart', { as: null })
    await choose(/Credit Card/)
    let answer = () => {}
    const ask = fetch
    vi.stubGlobal('fetch', async (address: string, request?: RequestInit) => {
      if (!address.includes('/pay/')) return ask(address, request)
      await new Promise<void>(resolve => (answer = resolve))
      return Response.json(status < 300 ? { type: 'single' } : { message: 'No' }, { status })
    })
    await press(/Pay Now/)
    await screen.findByText(/Creating Payment/)
    provider.sessions.delete(session.id)
    await fetchCart().catch(() => undefined)
    await screen.findByText(/session has expired/)
    vi.stubGlobal('fetch', ask)

    const signInAnew = async () => {
      provider.sessions.set('next', session)
      useAuthStore().setOAuthSession({ sessionId: 'next', account_id: session.customer.account_id })
      await useAuthStore().returnToScreen()
    }
    if (isLate) {
      await signInAnew()
      await screen.findByText(/can't tell/)
    }
    answer()
    await new Promise(resolve => setTimeout(resolve))
    if (!isLate) await signInAnew()

    await screen.findByRole('button', { name: next })
    expect(screen.queryAllByRole('button', { name: /Pay (Now|again)/ })).toHaveLength(1)
  })

  it('that is refused says nothing of another one, which has taken its place in another tab', async () => {
    const { labels } = signIn()
    await openScreen(`/cart/${labels[0]!}`, { as: null })
    await choose(/Credit Card/)
    let refuse = () => {}
    vi.stubGlobal('fetch', async () => {
      await new Promise<void>(resolve => (refuse = resolve))
      return Response.json({ message: 'Another payment is under way' }, { status: 409 })
    })
    await press(/Pay Now/)
    await screen.findByText(/Creating Payment/)
    tellOpenPayments({ [labels[0]!]: { begunAt: 1 } })
    refuse()
    await screen.findByText(/Another payment is under way/)
    await screen.findByRole('button', { name: 'Pay again' })
  })

  it('is remembered while it runs, whatever the customer says of another one', async () => {
    const { labels } = signIn()
    const router = await openScreen(`/pay/coinpay/${labels[1]!}/done`, { as: null })
    await router.push('/cart')
    await choose(/Credit Card/)
    tellProvider('silent', '/pay/')
    await press('Pay Now $169.00')
    await screen.findByText(/Creating Payment/)
    await router.push('/cart')
    await press('Pay again')
    closePortal()
    await openScreen('/cart', { as: null })
    const note = await screen.findByRole('alert')
    expect(note.textContent).toMatch(`${labels[0]!}, ${labels[2]!}`)
  })
})

describe('the way to a payment provider', () => {
  it('posts its form, also one with a field named "submit", and leaves the cart behind it', async () => {
    const { labels } = signIn()
    const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => undefined)
    const items = { submit: 'pay', token: 'secret-token', note: null, test: false, live: true, fee: 0 }
    await openScreen('/cart', { as: null })
    answerAt('/pay/', { type: 'submit', action: 'https://pay.example/form', method: 'GET', items })
    await userEvent.click(await screen.findByRole('checkbox', { name: /Domain renewal/ }))
    await choose(/Bitcoin/)
    await press(/Pay Now/)
    await waitFor(() => expect(submit).toHaveBeenCalledOnce())
    const form = submit.mock.contexts[0] as HTMLFormElement
    expect([form.getAttribute('action'), form.method]).toEqual(['https://pay.example/form', 'get'])
    // Some forms are signed: each field counts.
    const { submit: name, token } = items
    const empty = { note: '', test: 'false', live: 'true', fee: '0' }
    expect(Object.fromEntries(new FormData(form))).toEqual({ submit: name, token, ...empty })
    expect(location.pathname).toBe(`/cart/${labels[0]!},${labels[2]!}`)
    // Neither secrets of the payment nor what the customer has bought are written down.
    expect(JSON.stringify(vi.mocked(console.info).mock.calls)).not.toMatch(/secret-token|web1\.sample/)
  })

  it.each([
    [null, /can't tell whether your payment went/],
    [{ type: 'redirect', redirect: 'javascript:alert(1)' }, /named no way to pay/],
    [{ type: 'submit', action: 'javascript:alert(1)' }, /named no way to pay/],
    [{ type: 'wire', action: 'https://pay.example' }, /can't tell whether your payment went/],
    [{ type: 'single', success: false, errors: ['Your card was declined'] }, /card was declined/],
    [{ type: 'single', text: 'Your card was declined' }, /can't tell whether your payment went/],
    // No refusal: the money may have been taken.
    [{ text: 'Thank you. Your card was charged' }, /can't tell whether your payment went/],
    [{ success: true, text: 'We have received your payment' }, /can't tell whether your payment went/],
  ])('ends in words at %j', async (odd, words) => {
    await openScreen('/cart')
    answerAt('/pay/', odd)
    await choose(/Payssion/)
    await press(/Pay Now/)
    expect((await screen.findByRole('alert')).textContent).toMatch(words)
  })

  it('is remembered for each invoice until the customer says that it came to nothing', async () => {
    const { labels } = signIn()
    const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => undefined)
    await openScreen(`/cart/${labels[0]!}`, { as: null })
    await choose(/Bitcoin/)
    await press('Pay Now $20.00')
    await waitFor(() => expect(submit).toHaveBeenCalledOnce())

    // The browser's Back leads to the cart, and nobody knows whether he has paid there.
    closePortal()
    await openScreen('/cart', { as: null })
    expect((await screen.findByRole('alert')).textContent).toMatch(/can't tell.*INV/)
    await userEvent.click(screen.getAllByRole('button', { name: 'All' }).at(-1)!)
    await sum('$164.00')

    // Another payment changes nothing of it, nor does a return from the first one.
    await press('None')
    await userEvent.click(screen.getByRole('checkbox', { name: /Domain renewal/ }))
    await choose(/Credit Card/)
    await press('Pay Now $15.00')
    await screen.findByText('Payment Successful!')
    await userEvent.click(screen.getByRole('link', { name: 'Back to Cart' }))
    expect((await screen.findByRole('alert')).textContent).toMatch(/can't tell.*INV/)
    closePortal()
    await openScreen(`/pay/coinpay/${labels[0]!}/done`, { as: null })
    await screen.findByText(/returned from payment/i)
    expect((await screen.findByRole('alert')).textContent).toMatch(/on its way.*INV/)
    await userEvent.click(screen.getAllByRole('link', { name: 'Cart' }).at(-1)!)
    await sum('$149.00')
    expect(screen.getByRole('checkbox', { name: /KVM Linux/ })).toHaveProperty('disabled', true)
    await press('Pay again')
    await sum('$169.00')
    expect(screen.queryByRole('alert')).toBeNull()
    expect(payments()).toHaveLength(2)
  })

  it('is forgotten when it has arrived, and says nothing of other invoices by the same label', async () => {
    const { session, labels } = signIn()
    vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => undefined)
    changeAnswer('/billing/cart', cart => ({
      ...cart,
      invrows: Object.values(cart.invrows as object[]).map(row => ({
        ...row,
        service_label: 'SERVICEvps12',
      })),
    }))
    payInvoices(session, labels.slice(2), 2)
    await openScreen('/cart', { as: null })
    answerAt('/pay/', { type: 'submit', action: 'https://pay.example/form' })
    await userEvent.click(await screen.findByRole('checkbox', { name: /Domain renewal/ }))
    await choose(/Bitcoin/)
    await press('Pay Now $20.00')
    await waitFor(() => expect(location.pathname).toBe('/cart/SERVICEvps12'))
    closePortal()
    await openScreen('/pay/coinpay/SERVICEvps12/done', { as: null })
    expect((await screen.findByRole('alert')).textContent).toMatch(/on its way.*SERVICEvps12/)

    payInvoices(session, labels.slice(0, 1), 2)
    addInvoice(session, { module: 'vps', service: 12, amount: 7, description: 'More disk' })
    await userEvent.click(screen.getAllByRole('link', { name: 'Cart' }).at(-1)!)
    await sum('$22.00')
    expect(screen.queryByRole('alert')).toBeNull()
    // Nor does the page that he came back to, when his browser opens it again.
    history.back()
    await screen.findByText(/returned from payment/i)
    expect(screen.queryByRole('alert')).toBeNull()
  })

  it('is awaited until all have arrived that it pays by the same label', async () => {
    const { session, labels } = signIn()
    changeAnswer('/billing/cart', cart => ({
      ...cart,
      invrows: Object.values(cart.invrows as object[]).map(row => ({
        ...row,
        service_label: 'SERVICEvps12',
      })),
    }))
    vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => undefined)
    const router = await openScreen('/cart', { as: null })
    answerAt('/pay/', { type: 'submit', action: 'https://pay.example/form' })
    await userEvent.click(await screen.findByRole('checkbox', { name: /Dedicated server/ }))
    await choose(/Bitcoin/)
    await press('Pay Now $35.00')
    await waitFor(() => expect(location.pathname).toBe('/cart/SERVICEvps12,SERVICEvps12'))

    payInvoices(session, labels.slice(0, 1), 2)
    await router.push('/cart')
    await waitFor(() => expect(screen.getAllByRole('checkbox')).toHaveLength(2))
    await sum('$0.00')
    payInvoices(session, labels.slice(1, 2), 2)
    document.dispatchEvent(new Event('visibilitychange'))
    await sum('$149.00')
  })

  it('is not on its way because an address says so', async () => {
    const { labels } = signIn()
    const router = await openScreen(`/pay/payssion/${labels[0]!}/done`, { as: null })
    await router.push('/cart')
    expect((await screen.findByRole('alert')).textContent).toMatch(/can't tell.*INV/)
  })

  it.each(['/payment_success?invoices=INV1', '/payment_success', '/pay/payssion/INV1/done'])(
    'can not be claimed by the address %s',
    async address => {
      await openScreen(address)
      await screen.findAllByRole('link', { name: /Cart/ })
      const page = document.querySelector('main')!.textContent + document.title
      expect(page).not.toMatch(/success|thank you|on its way|INV1/i)
      expect(payments()).toEqual([])
    },
  )
})
