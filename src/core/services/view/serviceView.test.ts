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
    await screen.findByText('web1.sample.example: Stop')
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

it('a sub-screen is called what the page says, and leads back to its service', async () => {
  await openScreen('/vps/12/reverse_dns')
  await screen.findByRole('heading', { level: 1, name: /: Reverse DNS$/ })
  await screen.findByRole('heading', { level: 2, name: 'Reverse DNS' })
  expect(screen.getByRole('link', { name: 'Back' }).getAttribute('href')).toBe('/vps/12')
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

it('after a cancellation the service itself is shown, and no form that cancels it again', async () => {
  const router = await openScreen('/qs/61/cancel')
  await screen.findByRole('heading', { name: 'Rapid Deploy Server 61: Cancel Rapid Deploy Server' })
  await userEvent.selectOptions(
    await screen.findByLabelText(/^Are you sure/),
    'Yes, cancel the Rapid Deploy Server order',
  )
  await press('Continue')
  await screen.findByText('Are you sure you want to cancel your Rapid Deploy Server 61?')
  await press('Yes, cancel it')
  await press('OK')
  expect(router.currentRoute.value.path).toBe('/qs/61')
  expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull()
  expect(asked('cancel')).toHaveLength(1)
})
