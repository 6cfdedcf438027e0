import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { requests, tellProvider } from '#tests/provider'

const asked = (part: string) =>
  requests.map(({ address }) => address).filter(address => address.includes(part))

describe('a question about a service', () => {
  it('closes when its page is left, and neither acts nor leads anywhere', async () => {
    const router = await openScreen('/vps/12/stop')
    await screen.findByText('Stop: web1.sample.example')
    await router.push('/vps/15')
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
    await screen.findByRole('heading', { name: 'View VPS 15' })
    expect(router.currentRoute.value.path).toBe('/vps/15')
    expect(asked('stop')).toEqual([])
  })

  it('leads back to the service when it is answered with no', async () => {
    const router = await openScreen('/vps/12/stop')
    await press('Cancel')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/vps/12'))
    expect(asked('stop')).toEqual([])
  })
})

it('a late failure does not take the place of the service that was opened next', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  tellProvider('silent', '/vps/12')
  const router = await openScreen('/vps/12')
  await screen.findByRole('heading', { name: 'View VPS 12' })
  await router.push('/vps/15')
  await screen.findByRole('link', { name: 'Stop' })
  // The silence about the first one ends like a lost connection.
  await vi.advanceTimersByTimeAsync(2 * 60 * 1000)
  vi.useRealTimers()
  expect(screen.queryByRole('alert')).toBeNull()
  screen.getByRole('link', { name: 'Stop' })
})

it('after a cancellation one more press cancels nothing', async () => {
  await openScreen('/floating_ips/12031/cancel')
  await userEvent.selectOptions(
    await screen.findByLabelText(/^Are you sure/),
    'Yes, cancel the Floating IPs order',
  )
  await press('Continue')
  await press('Yes, cancel it')
  await press('OK')
  expect(screen.getByRole('button', { name: 'Continue' })).toHaveProperty('disabled', true)
  expect(asked('cancel')).toHaveLength(1)
})
