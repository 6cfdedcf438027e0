import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, tellProvider } from '#tests/provider'

const asked = (part: string) =>
  requests.map(({ address }) => address).filter(address => address.includes(part))

/** Holds back the responses of matching URLs. The returned function delivers them. */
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

describe('the confirmation of an action', () => {
  it('closes when the customer leaves the page, and neither runs the action nor navigates', async () => {
    const router = await openScreen('/vps/12/stop')
    await screen.findByText('web1.sample.example: Stop')
    await router.push('/vps/15')
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
    await screen.findByRole('heading', { name: 'View VPS 15' })
    expect(router.currentRoute.value.path).toBe('/vps/15')
    expect(asked('stop')).toEqual([])
  })

  it('returns to the service when the customer cancels', async () => {
    const router = await openScreen('/vps/12/stop')
    await press('Cancel')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/vps/12'))
    expect(asked('stop')).toEqual([])
  })
})

it('gives a sub-screen the same title as its page, and a link back to the service', async () => {
  await openScreen('/vps/12/reverse_dns')
  await screen.findByRole('heading', { level: 1, name: /: Reverse DNS$/ })
  await screen.findByRole('heading', { level: 2, name: 'Reverse DNS' })
  expect(screen.getByRole('link', { name: 'Back' }).getAttribute('href')).toBe('/vps/12')
})

it('shows an error for an unknown link, with a link back to the service', async () => {
  await openScreen('/floating_ips/12031/report')
  await screen.findByText('There is no page at this address.')
  expect(screen.getByRole('link', { name: 'Back' }).getAttribute('href')).toBe('/floating_ips/12031')
})

it('keeps the input in a form when reloading the service fails', async () => {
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
  // A successful action reloads the service, which also removes the error.
  vi.mocked(provider.fetch).mockRestore()
  tellProvider('normal')
  await press('Update Hostname')
  await waitFor(() =>
    expect(screen.getByLabelText('Existing Hostname')).toHaveProperty('value', 'new.example'),
  )
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull()
})

it('ignores a late failure to load a service after another one has been opened', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  tellProvider('silent', '/vps/12')
  const router = await openScreen('/vps/12')
  await screen.findByRole('heading', { name: 'View VPS 12' })
  await router.push('/vps/15')
  await screen.findByRole('link', { name: 'Stop' })
  // The request for the first service times out.
  await vi.advanceTimersByTimeAsync(2 * 60 * 1000)
  vi.useRealTimers()
  expect(screen.queryByRole('alert')).toBeNull()
  screen.getByRole('link', { name: 'Stop' })
})

it.each([
  { list: undefined, text: 'db1.sample.example' },
  { list: { success: false, text: 'The list is locked.' }, text: 'The list is locked.' },
])(
  'keeps $text on the list page when the response for a single service arrives late',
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

it('keeps the response to an action on the page when an earlier request for the service ends later', async () => {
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

it('updates the service when an action ends after the customer has returned to it', async () => {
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
])('on %s, sends "%s" only once if it is started again while it runs', async (service, action) => {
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

describe('a list that is opened while an action is running', () => {
  const stopAndLeave = async () => {
    const router = await openScreen('/vps/12')
    changeAnswer('/vps/12/stop', () => ({ success: false, text: 'The server is locked.' }))
    const arrive = holdAnswer('/vps/12/stop')
    await userEvent.click(await screen.findByRole('link', { name: 'Stop' }))
    await waitFor(() => expect(asked('stop')).toHaveLength(1))
    return { router, arrive }
  }

  it('does not show the refusal of the action as its own error', async () => {
    const { router, arrive } = await stopAndLeave()
    await router.push('/vps')
    await screen.findByText('db1.sample.example')
    await arrive()
    await screen.findByText('Got error The server is locked.')
    await press('OK')
    expect(screen.queryByText('The server is locked.')).toBeNull()
  })

  it('keeps loading when the action ends', async () => {
    const { router, arrive } = await stopAndLeave()
    tellProvider('silent')
    await router.push('/vps')
    await arrive()
    await press('OK')
    screen.getByText('Loading...')
  })
})

it('returns to the service after an action without a message', async () => {
  changeAnswer('/vps/12/stop', () => ({ success: 1 }))
  const router = await openScreen('/vps/12')
  await userEvent.click(await screen.findByRole('link', { name: 'Stop' }))
  await screen.findByText('Success!')
  await press('OK')
  await waitFor(() => expect(router.currentRoute.value.path).toBe('/vps/12'))
})

it.each([{ message: 'It is <b>stopping</b>.' }, { text: '', message: 'It is stopping.' }, 'It is stopping.'])(
  'shows the message of a queued action from the response %j',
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
])('names the server in the result of $action when another is open', async ({ action, title, told }) => {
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
  ['the inbox if an e-mail may have been sent', 'lost', /Please look at your inbox before/],
  ['the sign-in if the panel answers with its sign-in page', 'signIn', /Please sign in again/],
] as const)('refers the customer to %s', async (_, behaviour, told) => {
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

  it('opens the service, without the form that would cancel it again', async () => {
    const router = await cancelServer()
    await press('OK')
    expect(router.currentRoute.value.path).toBe('/qs/61')
    expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull()
    expect(asked('cancel')).toEqual(['/qs/61/cancel?comment=No%20need%20%26%20no%20money'])
  })

  it('does not navigate when the customer has left the page', async () => {
    const arrive = holdAnswer('/cancel?comment=No%20need%20%26%20no%20money')
    const router = await cancelServer()
    await router.push('/tickets')
    await arrive()
    expect(router.currentRoute.value.path).toBe('/tickets')
    expect(asked('/qs')).toEqual(['/qs/61', expect.stringContaining('cancel')])
  })
})
