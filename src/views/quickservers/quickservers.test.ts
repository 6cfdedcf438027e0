import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { qs, qsOf } from '#fake-provider/records/quickservers'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, sent, tellProvider } from '#tests/provider'

it('reports a missing hostname, places the order, and shows the server once it is paid', async () => {
  tellProvider('texts', '/qs/order')
  const router = await openScreen('/qs/order')
  await press('Continue')
  await screen.findByText('Hostname is missing')
  await userEvent.type(screen.getByLabelText('Hostname'), 'fast.example')
  await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
  await userEvent.click(screen.getByLabelText('402'))
  await userEvent.selectOptions(screen.getByLabelText('OS Version'), 'Ubuntu 22.04')
  await press('Continue')
  await screen.findByText('$49.00')
  await userEvent.click(screen.getByRole('checkbox'))
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
  expect(sent('POST /qs/order')).toEqual([
    { template: 'ubuntu-22.04', hostname: 'fast.example', password: 'Halvex#2026', server: 402, tos: true },
  ])

  await userEvent.click(await screen.findByRole('radio', { name: /Credit Card/ }))
  await press('Pay Now $49.00')
  await screen.findByText('Payment Successful!')
  await router.push('/qs')
  await userEvent.click(await screen.findByRole('link', { name: 'fast.example' }))
  await screen.findByText('running')
  screen.getByText('ubuntu-22.04')
  // The server has used 42% of 500 GB.
  screen.getByText('290.00 GB')
})

it('says that the servers are sold out when none is available', async () => {
  await openScreen('/qs/order', { as: 'many' })
  await screen.findByText('Currently sold out!')
})

it('disables a server without a price, and preselects the next one', async () => {
  changeAnswer('/qs/order', ({ servers, ...offer }) => ({
    ...offer,
    servers: (servers as { id: number }[]).map(server => ({
      ...server,
      ...(server.id === 401 && { cost: null }),
    })),
  }))
  await openScreen('/qs/order')
  expect(await screen.findByLabelText('401')).toHaveProperty('disabled', true)
  await userEvent.click(screen.getByText(/^There is no price for/))
  expect(screen.getByLabelText('402')).toHaveProperty('checked', true)
})

it('asks for another choice when the chosen server has been sold', async () => {
  await openScreen('/qs/order')
  await userEvent.type(await screen.findByLabelText('Hostname'), 'fast.example')
  await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
  await press('Continue')
  await userEvent.click(await screen.findByRole('checkbox'))
  const [session] = provider.sessions.values()
  qsOf(session!).push(qs({ qs_server: 401 }))
  await press('Place Order')
  await screen.findByText('Got error This server has just been sold.')
  await press('OK')
  await press('Edit details')
  await waitFor(() => expect(screen.queryByLabelText('401')).toBeNull())
  expect(screen.getByLabelText('402')).toHaveProperty('checked', false)
  expect(screen.getByLabelText('Hostname')).toHaveProperty('value', 'fast.example')
  // The terms must be accepted again for another server.
  await userEvent.click(screen.getByLabelText('402'))
  await press('Continue')
  expect(await screen.findByRole('checkbox')).toHaveProperty('checked', false)
})

it.each([
  ['has been sold', () => qsOf([...provider.sessions.values()][0]!).push(qs({ qs_server: 401 }))],
  [
    'costs more',
    () =>
      changeAnswer('/qs/order', ({ servers, ...offer }) => ({
        ...offer,
        servers: (servers as object[]).map(server => ({ ...server, cost: 99 })),
      })),
  ],
])('returns to the form when the server on the confirmation page %s', async (_, change) => {
  await openScreen('/qs/order')
  await userEvent.type(await screen.findByLabelText('Hostname'), 'fast.example')
  await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
  await press('Continue')
  // The reloaded servers arrive only after the customer has continued to the confirmation.
  change()
  tellProvider('slow', '/qs/order')
  await press('Edit details')
  await press('Continue')
  await userEvent.click(await screen.findByRole('checkbox'))
  await userEvent.click(await screen.findByLabelText('402', {}, { timeout: 10_000 }))
  expect(screen.queryByRole('button', { name: 'Place Order' })).toBeNull()
  await press('Continue')
  expect(await screen.findByRole('checkbox')).toHaveProperty('checked', false)
})

it('rounds the free disk space to two decimals', async () => {
  changeAnswer('/qs/61', answer => ({ ...answer, disk_percentage: 64.01 }))
  await openScreen('/qs/61')
  await screen.findByText('35.99%')
})

it('starts a power action when its button is pressed, not when it is selected', async () => {
  const isStopped = () => requests.some(({ address }) => address === '/qs/61/stop')
  await openScreen('/qs/61')
  await userEvent.selectOptions(await screen.findByLabelText('Select Action'), 'Stop')
  expect(isStopped()).toBe(false)
  await press('Continue')
  await waitFor(() => expect(isStopped()).toBe(true))
})
