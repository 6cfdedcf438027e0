import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, sent, tellProvider } from '#tests/provider'

it('validates an order first, and places it with the coupon that the provider confirmed', async () => {
  changeAnswer('/backups/order', given => ({ ...given, repeatServiceCost: 30 }))
  const router = await openScreen('/backups/order')
  await userEvent.selectOptions(await screen.findByLabelText('Package'), '2 TB storage')
  await userEvent.type(screen.getByLabelText('Coupon Code'), 'tenoff')
  await press('Continue')
  await screen.findByText('$21.60')
  screen.getByText('$30.00')
  await userEvent.click(screen.getByRole('checkbox'))
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
  expect(sent('PUT /backups/order')).toEqual([{ serviceType: 1502, coupon: 'tenoff', validateOnly: true }])
  expect(sent('POST /backups/order')).toEqual([{ serviceType: 1502, coupon: 'TENOFF', validateOnly: false }])
})

it('stays on the form when the provider confirms a package that it does not offer', async () => {
  changeAnswer('/backups/order', given => ('continue' in given ? { ...given, serviceType: 77 } : given))
  await openScreen('/backups/order')
  const choice = await screen.findByLabelText('Package')
  await userEvent.selectOptions(choice, '2 TB storage')
  await press('Continue')
  await screen.findByText('Got error The provider did not accept this order.')
  await press('OK')
  expect(choice).toHaveProperty('value', '1502')
})

it('returns to the form, with the same package, when the price changes during confirmation', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const router = await openScreen('/home')
  tellProvider('slow', '/account')
  void apiClient.post(apiAddress('account', 'currency'), { currency: 'EUR' }).catch(() => undefined)
  tellProvider('normal')
  await router.push('/backups/order')
  await userEvent.selectOptions(await screen.findByLabelText('Package'), '2 TB storage')
  await press('Continue')
  await screen.findByRole('button', { name: 'Place Order' })
  changeAnswer('/backups/order', given => ({ ...given, currencySymbol: '€' }))
  await vi.advanceTimersByTimeAsync(4000)
  vi.useRealTimers()
  expect(await screen.findByLabelText('Package')).toHaveProperty('value', '1502')
  expect(screen.getAllByText('€24.00')).toHaveLength(2)
})

it('keeps the confirmed package when the provider refuses to place the order', async () => {
  await openScreen('/backups/order')
  await userEvent.selectOptions(await screen.findByLabelText('Package'), '2 TB storage')
  await press('Continue')
  await userEvent.click(await screen.findByRole('checkbox'))
  changeAnswer('/backups/order', () => ({ continue: 0, errors: ['Sold out.'], serviceType: 1501 }))
  await press('Place Order')
  await screen.findByText('Got error Sold out.')
  await press('OK')
  screen.getByText('2 TB storage')
})

it('cannot order storage without a price', async () => {
  changeAnswer('/backups/order', given =>
    'continue' in given
      ? { continue: true }
      : { ...given, serviceTypes: [{ services_id: 1501, services_name: '500 GB storage' }] },
  )
  await openScreen('/backups/order')
  await press('Continue')
  await userEvent.click(await screen.findByRole('checkbox'))
  expect(screen.getByRole('button', { name: 'Place Order' })).toHaveProperty('disabled', true)
  expect(screen.getAllByText('Cost is missing')).not.toHaveLength(0)
})

it('offers no cancellation', async () => {
  await openScreen('/backups/2007/cancel')
  await screen.findByText('Host Server')
  expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull()
})
