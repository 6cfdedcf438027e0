import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { requests, tellProvider } from '#tests/provider'

/** Returns the URL that opens a customer's account, in a browser where nobody is signed in. */
function supportLink(name: string) {
  const { id } = signInAs(name)
  localStorage.clear()
  return `/sudo/${id}`
}

it.each([
  ['a customer', 'kim', '/'],
  ['a visitor', null, '/login'],
])('changes nothing if %s cancels', async (_, as, next) => {
  const link = supportLink('deutsch')
  if (as) signInAs(as)
  const stored = JSON.stringify(localStorage)
  const session = localStorage.getItem('sessionId')
  const router = await openScreen(link, { as: null })
  await screen.findByText(/somebody else's account/)
  expect(requests).toEqual([])
  expect(JSON.stringify(localStorage)).toBe(stored)

  await userEvent.click(screen.getByRole('link', { name: 'Cancel' }))
  await waitFor(() => expect(router.currentRoute.value.path).toBe(next))
  expect(localStorage.getItem('sessionId')).toBe(session)
})

it('shows an error with a retry button if the account fails to load', async () => {
  const router = await openScreen(supportLink('new'), { as: null })
  tellProvider('fail', '/account')
  await press('Continue')
  await screen.findByText('Your account could not be loaded.')
  expect(localStorage.getItem('user')).not.toContain('account_id')

  tellProvider('normal')
  await press('Try again')
  await screen.findByText('Welcome, Nele New')
  expect(router.currentRoute.value.path).toBe('/')
})
