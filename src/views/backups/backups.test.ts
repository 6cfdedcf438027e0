import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { sent } from '#tests/provider'

it('storage is ordered, and tells the provider when it is only asked for the price', async () => {
  const router = await openScreen('/backups/order')
  await userEvent.selectOptions(await screen.findByLabelText('Package'), '2 TB storage')
  await userEvent.type(screen.getByLabelText('Coupon Code'), 'TENOFF')
  await press('Continue')
  await screen.findByText('$21.60')
  await userEvent.click(screen.getByRole('checkbox'))
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
  const order = { serviceType: 1502, coupon: 'TENOFF' }
  expect(sent('PUT /backups/order')).toEqual([{ ...order, validateOnly: true }])
  expect(sent('POST /backups/order')).toEqual([{ ...order, validateOnly: false }])
})

it('storage can not be cancelled here', async () => {
  await openScreen('/backups/2007/cancel')
  await screen.findByText('Host Server')
  expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull()
})
