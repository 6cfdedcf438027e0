import { screen, waitFor } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, sent, tellProvider } from '#tests/provider'

/** Goes as far as the confirmation of an order. */
async function confirmOrder() {
  const router = await openScreen('/mail/order')
  await press('Continue')
  ;(await screen.findByRole('checkbox')).click()
  return router
}

it('stays in its form where the provider does not say yes', async () => {
  changeAnswer('/mail/order', answer => ({ ...answer, continue: undefined }))
  await openScreen('/mail/order')
  await press('Continue')
  await screen.findByText('Got error The provider did not accept this order.')
  await press('OK')
  screen.getByLabelText('Coupon Code')
})

it.each<[string, unknown, string]>([
  ['one invoice in place of a list', { iids: 'SERVICEmail5' }, '/cart/SERVICEmail5'],
  ['an invoice alone', 20605, '/cart/20605'],
  ['real invoices beside others', { iids: [7], real_iids: [20605] }, '/cart/20605'],
  ['a yes without an invoice', { success: 1, iids: [0] }, '/cart'],
])('leads to the cart after %s', async (_, answered, path) => {
  const router = await confirmOrder()
  changeAnswer('/mail/order', () => answered)
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toBe(path))
  expect(screen.queryByRole('dialog')).toBeNull()
})

it('shows words that are neither a yes nor a no as they are, with a way to the cart', async () => {
  const router = await confirmOrder()
  changeAnswer('/mail/order', () => ({ text: 'We will look at your order.' }))
  await press('Place Order')
  await screen.findByText('We will look at your order.')
  await press('OK')
  changeAnswer('/mail/order', () => ({}))
  await press('Place Order')
  await screen.findByText(/^We can't tell/)
  await press('OK')
  changeAnswer('/mail/order', () => 'Ordered.')
  await press('Place Order')
  await screen.findByText('Ordered.')
  await press('Cart')
  await waitFor(() => expect(router.currentRoute.value.path).toBe('/cart'))
})

it.each([
  ['another order', '/backups/order'],
  ['the same one, anew', '/mail/order'],
])('tells of an order that was left for %s, and takes none until it is placed', async (_, path) => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const router = await confirmOrder()
  tellProvider('slow', '/mail/order')
  await press('Place Order')
  tellProvider('normal')
  await router.push('/mail')
  await router.push(path)
  expect(await screen.findByRole('button', { name: 'Continue' })).toHaveProperty('disabled', true)
  await vi.advanceTimersByTimeAsync(4000)
  vi.useRealTimers()
  await screen.findByText(/^Your order has been placed/)
  expect(router.currentRoute.value.path).toBe(path)
  expect(sent('POST /mail/order')).toHaveLength(1)
})

it('does not take the customer to the cart who is on his way to another page', async () => {
  const router = await confirmOrder()
  let arrive: (() => void) | undefined
  const stop = router.beforeResolve(() => new Promise<void>(resolve => (arrive = resolve)))
  const leaving = router.push('/tickets')
  await waitFor(() => expect(arrive).toBeDefined())
  await press('Place Order')
  await screen.findByText(/^Your order has been placed/)
  arrive?.()
  await leaving
  stop()
  expect(router.currentRoute.value.path).toBe('/tickets')
})

it('says that an order is placed whose cart can not be loaded', async () => {
  const router = await confirmOrder()
  const stop = router.beforeResolve(() => Promise.reject(new Error('The page is gone')))
  await press('Place Order')
  await screen.findByText(/^Your order has been placed/)
  stop()
})

it('tells after a reload that an order may have been placed', async () => {
  // So a page that was left in the middle of it leaves the tab.
  sessionStorage.setItem('order', 'sent')
  await openScreen('/')
  await screen.findByText(/^You left the page while your order was being placed/)
})
