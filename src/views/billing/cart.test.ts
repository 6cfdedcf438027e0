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

/** Signs a customer in. `labels` are those of their unpaid invoices: a VPS, a domain and a server. */
function signIn() {
  const session = signInAs('kim')
  return { session, labels: unpaidOf(session).map(labelOf) }
}
type SignedIn = ReturnType<typeof signIn>

/** Stores open payments as another tab of the same customer would. Returns the storage key. */
function tellOpenPayments(open: object) {
  const key = `customer ${useAuthStore().user.account_id} payments`
  localStorage.setItem(key, JSON.stringify(open))
  dispatchEvent(new StorageEvent('storage', { key }))
  return key
}

/** Replaces the provider's answer for all addresses that contain `part`. */
function answerAt(part: string, answer: unknown) {
  const ask = fetch
  vi.stubGlobal('fetch', (address: string, request?: RequestInit) =>
    address.includes(part) ? Promise.resolve(Response.json(answer)) : ask(address, request),
  )
}

describe('the cart', () => {
  it('keeps deselected invoices deselected, and never charges deleted ones', async () => {
    const [first, , last] = unpaidOf(signIn().session).map(({ id }) => `/billing/invoices/${id}`)
    await openScreen('/cart', { as: null })
    await userEvent.click(await screen.findByRole('checkbox', { name: /Domain renewal/ }))
    await sum('$169.00')
    const remove = async (position = 0) => {
      await userEvent.click(screen.getAllByRole('button', { name: /Delete Invoice/ })[position]!)
      await press('Yes, delete it.')
    }
    // After a server error, the invoice may have been deleted.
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

  it('shows an error if it fails to load, and keeps the previous invoices', async () => {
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
    'fails to load, instead of appearing empty, if the provider answers %j',
    async odd => {
      answerAt('/billing/cart', odd)
      await expect(fetchCart()).rejects.toBeTruthy()
    },
  )

  it('excludes an invoice with an unreadable amount from the total and the payment', async () => {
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

  it("can't be paid without a selection, or while it loads", async () => {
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

  it('removes invoices that were paid in another tab, and keeps the selection', async () => {
    const { session, labels } = signIn()
    await openScreen('/cart', { as: null })
    await userEvent.click(await screen.findByRole('checkbox', { name: /Domain renewal/ }))
    await sum('$169.00')
    payInvoices(session, labels.slice(0, 1), 2)
    document.dispatchEvent(new Event('visibilitychange'))
    await sum('$149.00')
  })

  it.each([
    ['another tab reports it', true],
    ['the customer chooses "Pay again"', false],
  ])('removes an invoice whose payment has arrived when %s', async (_, isHeardElsewhere) => {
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

  it("doesn't delete an invoice whose payment started in another tab while the confirmation was open", async () => {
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

  it("doesn't reload endlessly next to a tab with another release that stores payments in another format", async () => {
    const { labels } = signIn()
    await openScreen('/cart', { as: null })
    await screen.findAllByRole('checkbox')
    const told = { [labels[0]!]: { isBack: true } }
    const key = tellOpenPayments(told)
    await waitFor(() =>
      expect(requests.filter(({ address }) => address.startsWith('/billing/cart'))).toHaveLength(2),
    )
    await waitFor(() => expect(screen.getByRole('main').querySelector('[aria-busy=true]')).toBeNull())
    // If this tab rewrote the entry, the other tab would reload and rewrite it too, and so on.
    expect(localStorage.getItem(key)).toBe(JSON.stringify(told))
  })

  it('keeps a payment open while the filter hides its invoice', async () => {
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

  it("preselects the preferred payment method, but doesn't charge an unverified card", async () => {
    const { session } = signIn()
    const { data } = accountOf(session)
    data.payment_method = 'cc0'
    // Another card is verified, but it isn't the one that would be charged.
    data.ccs[1] = { ...data.ccs[0]!, cc: '************1881' }
    Object.assign(data.ccs[0]!, { verified: '0' })
    await openScreen('/cart', { as: null })
    await waitFor(() =>
      expect(screen.getByRole('radio', { name: /Credit Card/ })).toHaveProperty('checked', true),
    )
    expect(screen.getByRole('button', { name: /Pay Now/ })).toHaveProperty('disabled', true)
    screen.getByText(/Validate the credit card first/)
  })

  it('selects the invoice of a new address, whatever was selected before', async () => {
    const { session } = signIn()
    const router = await openScreen('/cart', { as: null })
    await sum('$184.00')
    await press('None')
    const id = addInvoice(session, { module: 'vps', service: 12, amount: 7, description: 'More disk' })
    await router.push(`/cart/${id}`)
    await sum('$7.00')
    // The service is already active, so this isn't a new order.
    expect(screen.queryByText(/Thank you for your order/)).toBeNull()
  })

  it('hides the number of products if the customer has none', async () => {
    const session = signInAs('new')
    addInvoice(session, { module: 'vps', service: 12, amount: 7, description: 'A first server' })
    await openScreen('/cart', { as: null })
    await sum('$7.00')
    expect(screen.queryByText('# of Products')).toBeNull()
  })

  it('keeps its invoices when the customer edits the billing address and returns', async () => {
    const { labels } = signIn()
    const router = await openScreen(`/cart/${labels[0]!}`, { as: null })
    await userEvent.click(await screen.findByRole('link', { name: /Update Info/ }))
    await press('Update Info')
    await screen.findByText('Success!')
    await userEvent.click(screen.getAllByRole('link', { name: 'Cart' }).at(-1)!)
    await waitFor(() => expect(router.currentRoute.value.path).toBe(`/cart/${labels[0]!}`))
  })

  it('opens from an order page with only the invoices of the ordered service', async () => {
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
  it('opens the success page with its invoices if it succeeds at once', async () => {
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

  it('blocks its invoices while the money is on its way', async () => {
    await openScreen('/cart')
    answerAt('/pay/', { type: 'single' })
    await choose(/Credit Card/)
    await press(/Pay Now/)
    await screen.findByText('Payment Successful!')
    await userEvent.click(screen.getByRole('link', { name: 'Back to Cart' }))
    expect((await screen.findByRole('alert')).textContent).toMatch(/on its way.*INV/)
    await sum('$0.00')
  })

  it('disables its button until the payment page has opened', async () => {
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

  it('starts when the customer presses the button, not when they open the address', async () => {
    const { labels } = signIn()
    await openScreen(`/pay/prepay/${labels[0]!}`, { as: null })
    await screen.findByRole('button', { name: 'Pay Now $20.00 Prepaid Funds' })
    expect(payments()).toEqual([])
    await press(/Pay Now/)
    await screen.findByText('Payment Successful!')
    expect(payments()).toHaveLength(1)
  })

  it('has the same amount and currency on the payment page as in the cart', async () => {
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

  it("can't be directed to another API address by a manipulated URL", async () => {
    const { labels } = signIn()
    await openScreen(`/pay/..%2Fservers%2F7/${labels[0]!},${labels[2]!}`, { as: null })
    await screen.findByText(/not available/)
    expect(screen.queryByRole('button', { name: /Pay Now/ })).toBeNull()
  })

  it.each([
    ['a refusal', /paid already/, ({ session, labels }: SignedIn) => payInvoices(session, labels, 2)],
    ['a server error', /can't tell whether your payment went through/, () => tellProvider('fail', '/pay/')],
  ])("shows a message after %s, and isn't sent again by the Back button", async (_, words, prepare) => {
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
      'on the success page if the customer waits in the cart',
      /Domain renewal/,
      '/cart',
      '/payment_success',
      /INV/,
    ],
    [
      'in a dialog if the customer has opened another page',
      /Domain renewal/,
      '/prepays',
      '/prepays',
      /Payment Successful!.*INV/,
    ],
    ['nowhere if the customer has signed out', /Domain renewal/, '/logout', '/login', undefined],
    ["nowhere if it isn't complete yet", /Bitcoin/, '/prepays', '/prepays', undefined],
  ])('reports its success %s', async (_, choice, next, end, words) => {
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

  it('reloads data that was requested before it ended, such as the invoice list', async () => {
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
    ['ended in a server error', 'fail', /can't tell/],
  ] as const)(
    'that %s is remembered after a reload, and after the tab has been closed',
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

  it('offers only "Pay again" after a server error', async () => {
    await openScreen('/cart')
    await choose(/Payssion/)
    tellProvider('crash', '/pay/')
    await press(/Pay Now/)
    await screen.findByText(/gone away\.\s+We can't tell/)
    await press('OK')
    await screen.findByRole('button', { name: 'Pay again' })
    expect(screen.queryByRole('button', { name: /Pay Now/ })).toBeNull()
  })

  it('that was refused because the session had expired can be made after the next sign-in', async () => {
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
    ['can be made again after a refusal', 401, false, /Pay Now/],
    ['can be made again if the refusal arrives after the next sign-in', 401, true, /Pay Now/],
    ['stays open if it succeeded', 200, false, /Pay again/],
    ['stays open after a server error', 500, true, /Pay again/],
  ])('whose session expired during another request %s', async (_, status, isLate, next) => {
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

  it("that is refused doesn't end a later payment of the same invoice in another tab", async () => {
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

  it('stays remembered while it runs, even if the customer chooses "Pay again" for another one', async () => {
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

describe("a payment on a payment provider's page", () => {
  it('submits the form, even with a field named "submit", and lets the Back button open the cart', async () => {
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
    // Some forms are signed, so every field has to be sent.
    const { submit: name, token } = items
    const empty = { note: '', test: 'false', live: 'true', fee: '0' }
    expect(Object.fromEntries(new FormData(form))).toEqual({ submit: name, token, ...empty })
    expect(location.pathname).toBe(`/cart/${labels[0]!},${labels[2]!}`)
    // The log contains neither secrets of the payment nor what the customer has bought.
    expect(JSON.stringify(vi.mocked(console.info).mock.calls)).not.toMatch(/secret-token|web1\.sample/)
  })

  it.each([
    [null, /can't tell whether your payment went/],
    [{ type: 'redirect', redirect: 'javascript:alert(1)' }, /named no way to pay/],
    [{ type: 'submit', action: 'javascript:alert(1)' }, /named no way to pay/],
    [{ type: 'wire', action: 'https://pay.example' }, /can't tell whether your payment went/],
    [{ type: 'single', success: false, errors: ['Your card was declined'] }, /card was declined/],
    [{ type: 'single', text: 'Your card was declined' }, /can't tell whether your payment went/],
    // This is no refusal: the money may have been taken.
    [{ text: 'Thank you. Your card was charged' }, /can't tell whether your payment went/],
    [{ success: true, text: 'We have received your payment' }, /can't tell whether your payment went/],
  ])('shows a message if the provider answers %j', async (odd, words) => {
    await openScreen('/cart')
    answerAt('/pay/', odd)
    await choose(/Payssion/)
    await press(/Pay Now/)
    expect((await screen.findByRole('alert')).textContent).toMatch(words)
  })

  it('blocks its invoices until the customer chooses "Pay again"', async () => {
    const { labels } = signIn()
    const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => undefined)
    await openScreen(`/cart/${labels[0]!}`, { as: null })
    await choose(/Bitcoin/)
    await press('Pay Now $20.00')
    await waitFor(() => expect(submit).toHaveBeenCalledOnce())

    // The customer returns to the cart with the Back button. It is unknown whether they have paid.
    closePortal()
    await openScreen('/cart', { as: null })
    expect((await screen.findByRole('alert')).textContent).toMatch(/can't tell.*INV/)
    await userEvent.click(screen.getAllByRole('button', { name: 'All' }).at(-1)!)
    await sum('$164.00')

    // The invoice stays blocked after another payment, and after the return from the payment provider's page.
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

  it("is forgotten when it has arrived, and doesn't block other invoices with the same label", async () => {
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
    // The note doesn't reappear when the browser opens the return address again.
    history.back()
    await screen.findByText(/returned from payment/i)
    expect(screen.queryByRole('alert')).toBeNull()
  })

  it('blocks all invoices with the same label until each one that it covers is paid', async () => {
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

  it('is not reported as "on its way" just because someone opens the return address', async () => {
    const { labels } = signIn()
    const router = await openScreen(`/pay/payssion/${labels[0]!}/done`, { as: null })
    await router.push('/cart')
    expect((await screen.findByRole('alert')).textContent).toMatch(/can't tell.*INV/)
  })

  it.each(['/payment_success?invoices=INV1', '/payment_success', '/pay/payssion/INV1/done'])(
    "isn't reported as successful just because someone opens %s",
    async address => {
      await openScreen(address)
      await screen.findAllByRole('link', { name: /Cart/ })
      const page = document.querySelector('main')!.textContent + document.title
      expect(page).not.toMatch(/success|thank you|on its way|INV1/i)
      expect(payments()).toEqual([])
    },
  )
})
