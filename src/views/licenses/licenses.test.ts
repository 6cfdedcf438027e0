import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, sent, tellProvider } from '#tests/provider'

it('orders a licence for the IP address in the URL, which can be corrected after a refusal', async () => {
  const router = await openScreen('/licenses/order?ip=nowhere')
  await userEvent.click(await screen.findByRole('link', { name: /cPanel/ }))
  await userEvent.click(await screen.findByRole('radio', { name: /cPanel 30 Accounts VPS/ }))
  await userEvent.click(screen.getByRole('radio', { name: '12 Month(s)' }))
  await screen.findAllByText('$228.00')
  await userEvent.click(screen.getByRole('checkbox'))
  await press('Place Order')
  await screen.findByText(/Got error Please enter the IP address/)
  await press('OK')

  const ip = screen.getByLabelText('IP Address')
  await userEvent.clear(ip)
  await userEvent.type(ip, '203.0.113.9')
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
  expect(sent('POST /licenses/order').at(-1)).toEqual({
    tos: true,
    frequency: 12,
    comment: '',
    coupon: '',
    ip: '203.0.113.9',
    package: '10683',
  })
})

it('shows which licences are paid, and cannot order a package without a price', async () => {
  changeAnswer('/licenses', () => [{ license_id: 5012, license_status: 'active', invoices_paid: true }])
  const router = await openScreen('/licenses')
  await screen.findByRole('cell', { name: 'Yes' })
  changeAnswer('/licenses/order', given => ({ ...given, packageCosts: { 10682: null, 10683: 19 } }))
  await router.push('/licenses/order/cpanel')
  await userEvent.click(await screen.findByRole('checkbox'))
  const button = screen.getByRole('button', { name: 'Place Order' })
  expect(button).toHaveProperty('disabled', true)
  await userEvent.click(screen.getByRole('radio', { name: /30 Accounts VPS/ }))
  expect(button).toHaveProperty('disabled', false)
})

it('takes the IP address from the latest URL, and keeps the choices when the type is reopened', async () => {
  const router = await openScreen('/licenses/order/cpanel?ip=203.0.113.7')
  const ip = () => screen.findByLabelText('IP Address')
  expect(await ip()).toHaveProperty('value', '203.0.113.7')
  await router.push('/licenses/order/cpanel?ip=203.0.113.8')
  expect(await ip()).toHaveProperty('value', '203.0.113.8')
  await userEvent.click(screen.getByRole('radio', { name: /30 Accounts VPS/ }))
  await router.push('/licenses/order')
  await router.push('/licenses/order/cpanel')
  expect(await ip()).toHaveProperty('value', '203.0.113.8')
  expect(screen.getByRole('radio', { name: /30 Accounts VPS/ })).toHaveProperty('checked', true)
})

it('changes the operating system of a licence', async () => {
  await openScreen('/licenses/5012/change_os')
  await userEvent.click(await screen.findByRole('textbox', { name: 'Select License OS' }))
  await userEvent.click(await screen.findByText('FreeBSD'))
  await press('Submit')
  await screen.findByText('The license is now for another system.')
  expect(sent('POST /licenses/5012/change_os')).toEqual([{ os: 'freebsd' }])
})

it('changes the IP address of a licence, which can then be searched for', async () => {
  await openScreen('/licenses/5012/change_ip')
  const ip = await screen.findByLabelText('New IP')
  expect(ip).toHaveProperty('value', '203.0.113.12')
  await userEvent.clear(ip)
  await userEvent.type(ip, ' 198.51.100.77 ')
  await press('Submit')
  await screen.findByText('Success, the license is now for 198.51.100.77.')
  await press('OK')
  expect(sent('POST /licenses/5012/change_ip')).toEqual([{ ip: '198.51.100.77' }])
  await userEvent.type(screen.getByRole('combobox', { name: 'Search' }), '198.51.100.77')
  await within(screen.getByRole('search')).findByRole('option', { name: /198.51.100.77/ })
})

it('shows the new IP address in a reopened form when an earlier change finishes late', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const router = await openScreen('/licenses/5012/change_ip')
  const ip = await screen.findByLabelText('New IP')
  await userEvent.clear(ip)
  await userEvent.type(ip, '198.51.100.77')
  tellProvider('slow', '/change_ip')
  await press('Submit')
  await router.push('/licenses')
  await router.push('/licenses/5012/change_ip')
  expect(await screen.findByLabelText('New IP')).toHaveProperty('value', '203.0.113.12')
  await vi.advanceTimersByTimeAsync(4000)
  vi.useRealTimers()
  await waitFor(() => expect(screen.getByLabelText('Current IP')).toHaveProperty('value', '198.51.100.77'))
  expect(screen.getByLabelText('New IP')).toHaveProperty('value', '198.51.100.77')
})
