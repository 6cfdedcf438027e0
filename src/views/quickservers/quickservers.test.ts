import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { sent } from '#tests/provider'

const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }))

it('names what an order lacks, then takes it to the cart', async () => {
  const router = await openScreen('/qs/order')
  await press('Continue')
  await screen.findByText('Hostname is missing')
  await userEvent.type(screen.getByLabelText('Hostname'), 'fast.example')
  await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
  await userEvent.click(screen.getByLabelText('402'))
  await press('Continue')
  await screen.findByText('$49.00')
  await userEvent.click(screen.getByRole('checkbox'))
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
  expect(sent('POST /qs/order')).toEqual([
    { template: 'ubuntu-24.04', hostname: 'fast.example', password: 'Halvex#2026', server: 402, tos: true },
  ])
})

it('says so when every server is taken', async () => {
  await openScreen('/qs/order', { as: 'many' })
  await screen.findByText('Currently sold out!')
})
