import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { prepay, ledgerOf } from '#fake-provider/records/billing'
import { openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { requests, sent, tellProvider } from '#tests/provider'

it('shows the prepaid funds with their history', async () => {
  await openScreen('/prepays')
  const [all, vps] = await screen.findAllByText(/^Balance/)
  expect(all!.closest('section')?.textContent).toMatch(/Module: All.*\$42\.50.*invoices: Yes/s)
  expect(vps!.closest('section')?.textContent).toMatch(/Module: Vps.*\$12\.00.*invoices: No.*No history/s)
  await press('History Log')
  await screen.findByRole('cell', { name: 'Used on an invoice' })
})

it('changes pages, and stays on the current page if the next one fails to load', async () => {
  const { prepays } = ledgerOf(signInAs('kim'))
  prepays.push(...Array.from({ length: 20 }, (_, index) => prepay({ id: 400 + index })))
  await openScreen('/prepays', { as: null })
  const current = () => document.querySelector('.page-item.active')?.textContent
  await press('1')
  expect(sent('GET /billing/prepays?page=1')).toEqual([])

  tellProvider('fail', '/prepays')
  await press('3')
  await screen.findByRole('alert')
  expect(current()).toBe('1')
  tellProvider('normal')
  await press('Try again')
  await waitFor(() => expect(current()).toBe('3'))
  await screen.findByText('Showing page 3 of 3 and 2 records out of 22')
})

it('creates an invoice for new funds and selects it in the cart', async () => {
  const router = await openScreen('/prepays')
  const amount = await screen.findByLabelText('Amount in USD')
  await screen.findByRole('option', { name: 'VPS' })
  await userEvent.selectOptions(screen.getByLabelText('Select Module'), 'VPS')
  await userEvent.clear(amount)
  await userEvent.type(amount, '1,050')
  await press('Submit')
  expect(sent('POST /billing/prepays')).toEqual([])
  await userEvent.clear(amount)
  await userEvent.type(amount, '10,50')
  await userEvent.click(screen.getByRole('radio', { name: 'No' }))

  // The provider creates an invoice, but its answer doesn't contain the id.
  tellProvider('otherGaps', '/prepays')
  await press('Submit')
  expect((await screen.findByRole('alert')).textContent).toMatch('look at your cart before you try again')
  tellProvider('normal')
  await press('Submit')
  await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
  expect(sent('POST /billing/prepays').at(-1)).toEqual({ module: 'vps', amount: 10.5, automatic_use: '0' })
  const bought = await screen.findAllByRole('checkbox', { name: /Prepaid funds/ })
  expect(bought.map(box => (box as HTMLInputElement).checked)).toEqual([false, true])
  expect(screen.queryByText(/Thank you for your order/)).toBeNull()
  expect(requests.filter(({ method }) => method === 'POST')).toHaveLength(2)
})

it.each([
  ['normal', /order has been placed.*in your cart/],
  ['lost', /can't tell whether.*look at your cart/],
] as const)('shows the outcome in a dialog if the customer has left (%s)', async (behaviour, words) => {
  const router = await openScreen('/prepays')
  let arrive = () => {}
  const answer = fetch
  vi.stubGlobal('fetch', async (address: string, request: RequestInit) => {
    if (request.method === 'POST') await new Promise<void>(resolve => (arrive = resolve))
    return answer(address, request)
  })
  await press('Submit')
  await router.push('/invoices')
  tellProvider(behaviour, '/prepays')
  arrive()
  expect((await screen.findByRole('dialog')).textContent).toMatch(words)
  expect(router.currentRoute.value.path).toBe('/invoices')
})

it("doesn't order twice if the cart can't be opened", async () => {
  const router = await openScreen('/prepays')
  const stop = router.beforeResolve(() => Promise.reject(new Error('The page is gone')))
  await press('Submit')
  await screen.findByText(/^Your order has been placed/)
  stop()
  await press('Submit')
  expect(sent('POST /billing/prepays')).toHaveLength(1)
})

it('hides values that the provider leaves out', async () => {
  tellProvider('gaps', '/billing/prepays')
  await openScreen('/prepays')
  await screen.findAllByText(/^Prepay ID/)
  expect(document.querySelector('main')!.textContent).not.toMatch(/Showing page|NaN|undefined/)
})

it('resets the form', async () => {
  await openScreen('/prepays')
  const amount = await screen.findByLabelText('Amount in USD')
  await userEvent.type(amount, '5')
  await press('Cancel')
  expect(amount).toHaveProperty('value', '100')
})
