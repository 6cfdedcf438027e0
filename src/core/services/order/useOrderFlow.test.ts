import { screen, waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, sent } from '#tests/provider'

/** Opens an order, continues to its confirmation and accepts the terms. */
async function confirmOrder() {
  const router = await openScreen('/mail/order')
  await press('Continue')
  ;(await screen.findByRole('checkbox')).click()
  return router
}

it('keeps the order form when the validation does not accept the order', async () => {
  changeAnswer('/mail/order', answer => ({ ...answer, continue: undefined }))
  await openScreen('/mail/order')
  await press('Continue')
  await screen.findByText('Got error The provider did not accept this order.')
  await press('OK')
  screen.getByLabelText('Coupon Code')
})

it.each<[string, unknown, string]>([
  ['one invoice in place of a list', { iids: 'SERVICEmail5' }, '/cart/SERVICEmail5'],
  ['only an invoice id', 20605, '/cart/20605'],
  ['both `iids` and `real_iids`', { iids: [7], real_iids: [20605] }, '/cart/20605'],
  ['a success but no invoice', { success: 1, iids: [0] }, '/cart'],
])('opens the cart after a response with %s', async (_, answered, path) => {
  const router = await confirmOrder()
  changeAnswer('/mail/order', () => answered)
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toBe(path))
  expect(screen.queryByRole('dialog')).toBeNull()
})

it('shows a response that neither accepts nor refuses the order, with a link to the cart', async () => {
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
  ['another order form', '/backups/order'],
  ['the same order form again', '/mail/order'],
])('reports an order that finishes after opening %s, and blocks new orders until then', async (_, path) => {
  const router = await confirmOrder()
  let arrive: (() => void) | undefined
  changeAnswer('/mail/order', answer => new Promise<unknown>(resolve => (arrive = () => resolve(answer))))
  await press('Place Order')
  await waitFor(() => expect(arrive).toBeDefined())
  changeAnswer('/mail/order', answer => answer)
  await router.push('/mail')
  await router.push(path)
  expect(await screen.findByRole('button', { name: 'Continue' })).toHaveProperty('disabled', true)
  arrive?.()
  await screen.findByText(/^Your order has been placed/)
  expect(router.currentRoute.value.path).toBe(path)
  expect(sent('POST /mail/order')).toHaveLength(1)
})

it('does not open the cart when the customer is navigating to another page', async () => {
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

it('reports a placed order in a dialog when the cart fails to load', async () => {
  const router = await confirmOrder()
  const stop = router.beforeResolve(() => Promise.reject(new Error('The page is gone')))
  await press('Place Order')
  await screen.findByText(/^Your order has been placed/)
  stop()
})

it('warns after a reload that the interrupted order may have been placed', async () => {
  // This mark remains when a page is reloaded while it places an order.
  sessionStorage.setItem('order', 'sent')
  await openScreen('/')
  await screen.findByText(/^You left the page while your order was being placed/)
})
