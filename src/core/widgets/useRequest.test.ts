import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { provider, sent, tellProvider } from '#tests/provider'

/** Delays the answers of matching addresses until the returned function is called. */
function holdBack(part: string) {
  const { fetch } = provider
  let deliver = () => {}
  const delivery = new Promise<void>(resolve => (deliver = resolve))
  vi.spyOn(provider, 'fetch').mockImplementation(async request => {
    if (request.url.includes(part)) await delivery
    return fetch(request)
  })
  return deliver
}

it.each([
  ['has left the page', true],
  ['is waiting for the next page', false],
])('shows a refusal in a dialog, with the heading of its page, if the customer %s', async (_, hasLeft) => {
  const router = await openScreen('/account/pass')
  for (const label of ['New Password', 'Confirm Password'])
    await userEvent.type(await screen.findByLabelText(label), 'Halvex#2027')
  tellProvider('refuse', '/account/password')
  const deliver = holdBack('/account/password')
  await press('Update Password')
  await waitFor(() => expect(sent('POST /account/password')).toHaveLength(1))
  let open = () => {}
  const isThere = new Promise<void>(resolve => (open = resolve))
  const stop = router.beforeResolve(() => isThere)
  const opened = router.push('/vps')
  if (hasLeft) {
    open()
    await opened
  }
  deliver()
  const dialog = within(await screen.findByRole('dialog'))
  dialog.getByText('This is not possible now.')
  dialog.getByRole('heading', { name: 'Change Password' })
  open()
  await opened
  stop()
})

it('does not report a failed search after the customer has left the page', async () => {
  const router = await openScreen('/tickets')
  const search = within(await screen.findByRole('search', { name: 'Tickets' }))
  tellProvider('refuse', '/tickets/search')
  const deliver = holdBack('/tickets/search')
  await userEvent.type(search.getByRole('searchbox'), 'disk{Enter}')
  await router.push('/vps')
  deliver()
  await waitFor(() =>
    expect(vi.mocked(console.warn)).toHaveBeenCalledWith('ticket search failed', expect.anything()),
  )
  expect(screen.queryByRole('dialog')).toBeNull()
})
