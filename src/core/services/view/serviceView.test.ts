import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, tellProvider } from '#tests/provider'

const asked = (part: string) =>
  requests.map(({ address }) => address).filter(address => address.includes(part))

/** Holds answers back; the returned function lets them arrive. */
function holdAnswer(part: string) {
  const { fetch } = provider
  const held: (() => void)[] = []
  vi.spyOn(provider, 'fetch').mockImplementation(async request => {
    const answer = await fetch(request)
    if (request.url.endsWith(part)) await new Promise<void>(resolve => held.push(resolve))
    return answer
  })
  return async () => {
    await waitFor(() => expect(held).not.toEqual([]))
    held.forEach(arrive => arrive())
    await new Promise(resolve => setTimeout(resolve, 50))
  }
}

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

it('a link that stands for nothing here says so, and leads back', async () => {
  await openScreen('/floating_ips/12031/report')
  await screen.findByText('There is no page at this address.')
  expect(screen.getByRole('link', { name: 'Back' }).getAttribute('href')).toBe('/floating_ips/12031')
})

it('what is typed for a known service stays when looking it up once more fails', async () => {
  const router = await openScreen('/vps/12')
  await screen.findByText('running')
  await router.push('/vps')
  tellProvider('fail', '/vps/12')
  const arrive = holdAnswer('/vps/12')
  await router.push('/vps/12/change_hostname')
  await userEvent.type(await screen.findByLabelText('New Hostname'), 'new.example')
  await arrive()
  await screen.findByRole('button', { name: 'Try again' })
  expect(screen.getByLabelText('New Hostname')).toHaveProperty('value', 'new.example')
  // What is done to it shows how it is now, too.
  vi.mocked(provider.fetch).mockRestore()
  tellProvider('normal')
  await press('Update Hostname')
  await waitFor(() =>
    expect(screen.getByLabelText('Existing Hostname')).toHaveProperty('value', 'new.example'),
  )
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull()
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

it.each([
  { list: undefined, text: 'db1.sample.example' },
  { list: { success: false, text: 'The list is locked.' }, text: 'The list is locked.' },
])(
  'a service that comes late does not wipe "$text" off the list opened meanwhile',
  async ({ list, text }) => {
    changeAnswer('/vps', answer => (list && Array.isArray(answer) ? list : answer))
    const arrive = holdAnswer('/vps/12')
    const router = await openScreen('/vps/12')
    await router.push('/vps')
    await screen.findByText(text)
    await arrive()
    screen.getByText(text)
  },
)

it('what the server has said of an action stands, also when an earlier look at it ends later', async () => {
  const router = await openScreen('/vps/12')
  await screen.findByRole('link', { name: 'Stop' })
  await router.push('/home')
  const arrive = holdAnswer('/vps/12')
  await router.push('/vps/12')
  await userEvent.click(await screen.findByRole('link', { name: 'Stop' }))
  await press('OK')
  await arrive()
  await arrive()
  screen.getByText(/stopping/)
})

it('an action that ends when the customer is back at the service shows in its state', async () => {
  const router = await openScreen('/vps/12')
  const arrive = holdAnswer('/vps/12/stop')
  await userEvent.click(await screen.findByRole('link', { name: 'Stop' }))
  await waitFor(() => expect(asked('stop')).toHaveLength(1))
  await router.push('/vps/12')
  await screen.findByText('running')
  await arrive()
  await press('OK')
  await screen.findByText('stopped')
})

it.each([
  ['/vps/12', 'stop'],
  ['/mail/11003', 'reset_password'],
])('whoever leaves %s while it does "%s" and asks again has it done once', async (service, action) => {
  tellProvider('refuse', `/${action}`)
  const arrive = holdAnswer(`/${action}`)
  const router = await openScreen(`${service}/${action}`)
  await press('Yes')
  await waitFor(() => expect(asked(action)).toHaveLength(1))
  await router.push(service)
  await router.push(`${service}/${action}`)
  await press('Yes')
  await screen.findByText('Please wait!')
  await arrive()
  expect(asked(action)).toHaveLength(1)
  await screen.findAllByText('Got error This is not possible now.')
  expect(screen.queryByText(/could not answer/)).toBeNull()
})

describe('a list that was opened while an action runs', () => {
  const stopAndLeave = async () => {
    const router = await openScreen('/vps/12')
    changeAnswer('/vps/12/stop', () => ({ success: false, text: 'The server is locked.' }))
    const arrive = holdAnswer('/vps/12/stop')
    await userEvent.click(await screen.findByRole('link', { name: 'Stop' }))
    await waitFor(() => expect(asked('stop')).toHaveLength(1))
    return { router, arrive }
  }

  it('does not take its refusal for its own', async () => {
    const { router, arrive } = await stopAndLeave()
    await router.push('/vps')
    await screen.findByText('db1.sample.example')
    await arrive()
    await screen.findByText('Got error The server is locked.')
    await press('OK')
    expect(screen.queryByText('The server is locked.')).toBeNull()
  })

  it('goes on loading when that ends', async () => {
    const { router, arrive } = await stopAndLeave()
    tellProvider('silent')
    await router.push('/vps')
    await arrive()
    await press('OK')
    screen.getByText('Loading...')
  })
})

it('an action that ends without a word leads back to the service', async () => {
  changeAnswer('/vps/12/stop', () => ({ success: 1 }))
  const router = await openScreen('/vps/12')
  await userEvent.click(await screen.findByRole('link', { name: 'Stop' }))
  await screen.findByText('Success!')
  await press('OK')
  await waitFor(() => expect(router.currentRoute.value.path).toBe('/vps/12'))
})

it.each([{ message: 'It is <b>stopping</b>.' }, { text: '', message: 'It is stopping.' }, 'It is stopping.'])(
  'an action that the server queues with %j is told in these words',
  async answer => {
    changeAnswer('/vps/12/stop', () => answer)
    await openScreen('/vps/12')
    await userEvent.click(await screen.findByRole('link', { name: 'Stop' }))
    const dialog = await screen.findByRole('dialog')
    await waitFor(() => expect(dialog.textContent).toContain('It is stopping.'))
  },
)

it.each([
  { action: 'stop', title: 'VPS 12: Stop', told: 'Your server is stopping.' },
  { action: 'reset_password', title: 'VPS 12', told: 'The new password has been sent to you.' },
])('what $action did is told with its server where another one is shown', async ({ action, title, told }) => {
  const router = await openScreen('/vps/12')
  const arrive = holdAnswer(`/vps/12/${action}`)
  await userEvent.click(
    await screen.findByRole('link', { name: action === 'stop' ? 'Stop' : 'Reset Password' }),
  )
  if (action !== 'stop') {
    await userEvent.click(await screen.findByRole('checkbox'))
    await press('Reset Password')
  }
  await router.push('/vps/15')
  await screen.findByRole('heading', { name: 'View VPS 15' })
  await arrive()
  const dialog = await screen.findByRole('dialog', { name: title })
  await waitFor(() => expect(dialog.textContent).toContain(told))
})

it.each([
  ['may have been sent sends the customer to his inbox', 'lost', /Please look at your inbox before/],
  ['the panel answers with its sign-in page was not sent', 'signIn', /Please sign in again/],
] as const)('an e-mail that %s', async (_, behaviour, told) => {
  await openScreen('/vps/12/welcome_email')
  tellProvider(behaviour, '/welcome_email')
  await press('Yes')
  await screen.findByText(told)
})

describe('after a cancellation', () => {
  const cancelServer = async () => {
    const router = await openScreen('/qs/61/cancel')
    await screen.findByRole('heading', { name: 'Rapid Deploy Server 61: Cancel Rapid Deploy Server' })
    await userEvent.selectOptions(
      await screen.findByLabelText(/^Are you sure/),
      'Yes, cancel the Rapid Deploy Server order',
    )
    await userEvent.type(screen.getByRole('textbox', { name: /^Reason/ }), 'No need & no money')
    await press('Continue')
    await screen.findByText('Are you sure you want to cancel your Rapid Deploy Server 61?')
    await press('No')
    expect(asked('cancel')).toEqual([])
    await press('Continue')
    await press('Yes, cancel it')
    return router
  }

  it('the service itself is shown, and no form that cancels it again', async () => {
    const router = await cancelServer()
    await press('OK')
    expect(router.currentRoute.value.path).toBe('/qs/61')
    expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull()
    expect(asked('cancel')).toEqual(['/qs/61/cancel?comment=No%20need%20%26%20no%20money'])
  })

  it('whoever has gone elsewhere meanwhile stays there', async () => {
    const arrive = holdAnswer('/cancel?comment=No%20need%20%26%20no%20money')
    const router = await cancelServer()
    await router.push('/tickets')
    await arrive()
    expect(router.currentRoute.value.path).toBe('/tickets')
    expect(asked('/qs')).toEqual(['/qs/61', expect.stringContaining('cancel')])
  })
})
