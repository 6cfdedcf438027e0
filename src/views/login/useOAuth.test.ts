import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { settings } from '@/core/settings'
import { router } from '@/core/router/router'
import { openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, sent, tellProvider } from '#tests/provider'

const dialog = async (text: string) => {
  const box = within(await screen.findByRole('dialog'))
  await box.findByText(text)
  await userEvent.click(box.getByRole('button', { name: 'OK' }))
}
/** Sends a message as the pop-up, whose window the test page replaces. `from` sets another sender. */
const tell = (data: unknown, from: MessageEventInit = {}) =>
  window.dispatchEvent(
    new MessageEvent('message', { data, origin: location.origin, source: window, ...from }),
  )

describe('OAuth sign-in', () => {
  const popUp = vi.fn(() => window)

  beforeEach(async () => {
    settings.oAuthProviders = ['Google']
    vi.stubGlobal('open', popUp)
    await openScreen('/users?x=1', { as: null })
    await press('Sign in using Google')
  })

  it('accepts messages from the pop-up only, and redirects to the requested page', async () => {
    expect(popUp).toHaveBeenLastCalledWith(
      `${settings.apiBaseUrl}/oauth?provider=Google&origin=${encodeURIComponent(location.origin)}`,
      'oauth',
      'width=600,height=600',
    )
    const forged = { type: 'oauth_success', sessionId: 'forged' }
    tell(forged, { origin: 'https://my.halvex.test.evil.example' })
    tell(forged, { source: null })
    tell({ type: 'extension-ready' })
    expect(localStorage.getItem('sessionId')).toBeNull()

    const { id } = signInAs('kim')
    localStorage.clear()
    tell({ type: 'oauth_success', sessionId: id, account_id: 1001, name: 'Kim' })
    await waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/users?x=1'))
    expect(localStorage.getItem('sessionId')).toBe(id)
    expect(localStorage.getItem('remember')).toBeNull()
  })

  it('ignores the pop-up after the customer has left the page', async () => {
    await router.push('/register')
    tell({ type: 'oauth_success', sessionId: 'late' })
    expect(localStorage.getItem('sessionId')).toBeNull()
  })

  it('links an account that requires a two-factor code', async () => {
    tell({
      type: 'oauth_link_required',
      oauth_token: 'token',
      email: 'tfa@example.com',
      display_name: 'Toni',
    })
    await screen.findByText(/No linked account found for Toni/)
    await press('Link Existing Account')
    await dialog('Please enter email and password')
    expect(sent('POST /oauth')).toEqual([])

    await userEvent.type(screen.getByLabelText('Password'), 'Halvex#2026')
    await press('Link Existing Account')
    const code = await screen.findByLabelText('Enter Code from Authenticator')
    await userEvent.type(code, '1')
    await press('Verify')
    await dialog('Please try again')
    changeAnswer('/oauth', () => ({ success: false }))
    await press('Verify')
    await dialog('Please try again')
    await userEvent.type(code, '{Backspace}123456')
    changeAnswer('/oauth', answer => ({ ...answer, login: 1002 }))
    await press('Verify')
    await waitFor(() => expect(JSON.parse(localStorage.getItem('user')!)).toMatchObject({ account_id: 1002 }))
    expect(sent('PATCH /oauth').at(-1)).toEqual({ code: '123456', oauth_token: 'token' })
  })

  it('creates an account after the email address has been confirmed', async () => {
    tell({ type: 'oauth_link_required', oauth_token: 'token', email: 'x@example.com' })
    await screen.findByText(/No linked account found for x@example.com/)
    await userEvent.type(await screen.findByLabelText('Password'), 'Halvex#2026{Enter}')
    await dialog('The login or the password is wrong.')
    expect(screen.queryByLabelText('Email Verification Code')).toBeNull()
    tellProvider('lost', '/oauth')
    await press('Create New Account')
    await screen.findAllByText(/can't tell whether this was saved/)
    await press('OK')
    tellProvider('normal')
    await press('Create New Account')
    await dialog('A verification code has been sent to your email.')
    const code = await screen.findByLabelText('Email Verification Code')
    expect(document.activeElement).toBe(code)
    expect(screen.queryByText('The login or the password is wrong.')).toBeNull()
    await userEvent.type(code, '123456{Enter}')
    await waitFor(() => expect(localStorage.getItem('sessionId')).toMatch(/^session/))
    expect(sent('POST /oauth').at(-1)).toEqual({
      login: 'x@example.com',
      password: 'Halvex#2026',
      oauth_token: 'token',
      create: true,
      email_confirmation: '123456',
    })
  })

  it.each([
    ['a failure of the provider', { type: 'oauth_error' }],
    ['a success without a session', { type: 'oauth_success', name: 'Kim' }],
  ])('reports %s only once, even if the button was pressed twice', async (_, message) => {
    await press('Sign in using Google')
    tell(message)
    await dialog('OAuth authentication failed')
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  })
})

describe('plain forms', () => {
  it('registers a user and opens the sign-in page', async () => {
    const router = await openScreen('/register', { as: null })
    await press('Register')
    await screen.findByText('First Name is required')
    for (const [label, text] of [
      ['First Name', 'Sam'],
      ['Last Name', 'Sample'],
      ['Username', 'sam'],
      ['Password', '12345'],
    ]) {
      await userEvent.type(screen.getByLabelText(label!), text!)
    }
    await press('Register')
    await screen.findByText('Must be at least 6 characters')
    await userEvent.type(screen.getByLabelText('Password'), '6')
    tellProvider('fail', '/register')
    await press('Register')
    await screen.findByText(/can't tell whether this was saved/)
    tellProvider('normal')
    await press('Register')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/login'))
    await screen.findByText('Registration successful')
  })

  it('signs in with a two-factor code if it is required', async () => {
    const router = await openScreen('/login_old', { as: null })
    await userEvent.type(await screen.findByLabelText('Username'), 'tfa@example.com')
    await userEvent.type(screen.getByLabelText('Password'), 'Halvex#2026')
    await press('Log In')
    await userEvent.type(await screen.findByLabelText('2-Factor Authentication Code'), '123456')
    await press('Log In')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/'))
    expect(sent('POST /login')[0]).toEqual({ login: 'tfa@example.com', passwd: 'Halvex#2026' })
  })
})
