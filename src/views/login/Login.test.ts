import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, sent, tellProvider } from '#tests/provider'
import { settings } from '@/core/settings'
import { useAuthStore } from '@/core/stores/authStore'
import { animateCounter } from './animateCounter'
import { passwordChecks } from './passwordChecks'
import { isEmailAddress, passwordPageAddress } from './passwordReset'

const type = async (label: string, text: string) => userEvent.type(await screen.findByLabelText(label), text)
const openLogin = (path = '/login') => openScreen(path, { as: null })

describe('sign-in', () => {
  it('redirects to the requested page', async () => {
    const router = await openLogin('/nowhere?x=1')
    await userEvent.click(await screen.findByLabelText('Remember Me'))
    await type('Email Address', 'kim@example.com')
    await type('Password', 'Halvex#2026{Enter}')
    await waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/nowhere?x=1'))
    expect(sent('POST /login')).toEqual([{ login: 'kim@example.com', passwd: 'Halvex#2026', remember: true }])
    await screen.findByText('kim@example.com')
  })

  it('ignores a session that is still stored in the browser', async () => {
    signInAs('kim')
    provider.sessions.clear()
    const router = await openLogin()
    await type('Email Address', 'new@example.com')
    await type('Password', 'Halvex#2026')
    expect(requests.map(({ address }) => address)).toEqual(['/login'])
    expect(screen.queryByText('Kim Sample')).toBeNull()
    await press('Sign In')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/'))
  })

  it('shows which fields are missing and sends no request', async () => {
    await openLogin()
    await press('Sign In')
    await screen.findByText('Username is required')
    await type('Password', 'x')
    await waitFor(() => expect(screen.queryByText('Password is required')).toBeNull())
    expect(sent('POST /login')).toEqual([])
  })

  it.each([
    ['tfa', '2-Factor Authentication Code', 'tfa'],
    ['code', 'Email Verification Code', 'verify'],
  ])('asks the customer "%s" for the %s, and keeps the other inputs', async (name, label, field) => {
    const router = await openLogin()
    // Phone keyboards append a space to an email address, and apps display codes in groups of digits.
    await type('Email Address', `${name}@example.com `)
    await type('Password', 'Halvex#2026')
    await press('Sign In')
    await type(label, '123 456')
    await press('Sign In')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/'))
    const body = { login: `${name}@example.com`, passwd: 'Halvex#2026', remember: false }
    expect(sent('POST /login')).toEqual([body, { ...body, [field]: '123456' }])
  })

  it('shows the image captcha if the provider requires it, and a new image after a wrong answer', async () => {
    let count = 0
    changeAnswer('/captcha', () => ({ captcha: `/image/${++count}` }))
    const router = await openLogin()
    await type('Email Address', 'captcha@example.com')
    await type('Password', 'Halvex#2026{Enter}')
    await type('Captcha', '1')
    // The sign-in options contain another image, which must not replace this one.
    await useAuthStore().load()
    expect(await screen.findByAltText('Captcha')).toHaveProperty('src', expect.stringMatching(/image\/1$/))
    await type('Captcha', '{Enter}')
    await waitFor(() =>
      expect(screen.getByAltText('Captcha')).toHaveProperty('src', expect.stringMatching(/image\/2$/)),
    )
    // The description names the support address, for customers who can't see the image.
    const field = screen.getByRole('textbox', { name: 'Captcha', description: settings.supportEmail })
    expect(field).toHaveProperty('value', '')
    await type('Captcha', '123456{Enter}')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/'))
    expect(sent('POST /login').map(body => (body as { captcha?: string }).captcha)).toEqual([
      undefined,
      '1',
      '123456',
    ])
  })

  it('shows the message of a refusal until the customer opens the password reset', async () => {
    await openLogin()
    await type('Email Address', 'kim@example.com')
    await type('Password', 'wrong')
    await press('Sign In')
    expect((await screen.findByRole('alert')).textContent).toContain('The login or the password is wrong.')
    expect(screen.queryByRole('dialog')).toBeNull()
    await press('I forgot my password')
    await waitFor(() => expect(screen.queryByRole('alert')).toBeNull())
  })
})

describe('sign-up', () => {
  afterEach(() => vi.unstubAllGlobals())

  it('resets the captcha after every attempt, and sends the email code once the provider requires it', async () => {
    const reset = vi.fn()
    vi.stubGlobal('turnstile', {
      render: () => 'widget',
      getResponse: () => 'solved',
      reset,
      remove: vi.fn(),
    })
    const router = await openLogin()
    await type('Email Address', 'fresh@example.com')
    await press('Sign Up')
    expect(router.currentRoute.value.path).toBe('/signup')
    expect(await screen.findByLabelText('Email Address')).toHaveProperty('value', 'fresh@example.com')

    await type('Password', 'Halvex#2026')
    await userEvent.click(screen.getByRole('checkbox', { name: /I agree/ }))
    await press('Create Account')
    const code = await screen.findByLabelText('Email Verification Code')
    await waitFor(() => expect(document.activeElement).toBe(code))
    expect(reset).toHaveBeenCalledOnce()
    await userEvent.type(code, '123456{Enter}')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/'))
    const common = { login: 'fresh@example.com', passwd: 'Halvex#2026', tos: true, remember: false }
    expect(sent('POST /signup')).toEqual([
      { ...common, 'cf-turnstile-response': 'solved' },
      { ...common, email_confirmation: '123456', 'cf-turnstile-response': 'solved' },
    ])
  })

  it('does not ask for the email code at sign-in, and reports an unknown outcome if the response is lost', async () => {
    await openLogin('/signup')
    const refusal = { message: 'Enter the code.', field: 'email_confirmation' }
    vi.spyOn(provider, 'fetch').mockResolvedValueOnce(Response.json(refusal, { status: 400 }))
    await press('Create Account')
    await screen.findByLabelText('Email Verification Code')
    await press('Sign In')
    await screen.findByLabelText('Remember Me')
    expect(screen.queryByLabelText('Email Verification Code')).toBeNull()

    await press('Sign Up')
    tellProvider('lost', '/signup')
    await press('Create Account')
    await screen.findByText(/can't tell whether this was saved/)
  })

  it('shows an error with a retry button if the captcha fails to load', async () => {
    await openLogin('/signup')
    const script = () => document.head.querySelector('script[src*="turnstile"]')
    await waitFor(() => expect(script()).toBeTruthy())
    script()?.dispatchEvent(new Event('error'))
    await screen.findByText(/captcha could not be loaded/)
    await press('Try again')
    await waitFor(() => expect(script()).toBeTruthy())
    expect(screen.queryByText(/captcha could not be loaded/)).toBeNull()

    await type('Email Address', 'fresh@example.com')
    await type('Password', 'Halvex#2026')
    await userEvent.click(screen.getByRole('checkbox', { name: /I agree/ }))
    await press('Create Account')
    await screen.findByText('Please solve the captcha.')
    // The provider hasn't asked for a captcha at sign-in.
    await press('Sign In')
    await screen.findByText('Remember Me')
    expect(screen.queryByLabelText('Captcha')).toBeNull()
  })

  it.each([
    ['Abcdefg1', [true, true, true, true, false]],
    ['abc def-1', [true, true, false, true, false]],
    ['abc_def', [false, true, false, false, true]],
  ])('checks the password "%s" against the requirements', (password, met) => {
    expect(passwordChecks(password).map(({ isMet }) => isMet)).toEqual(met)
  })
})

describe('password reset', () => {
  it('sends the request to the password page, outside the API', async () => {
    await openLogin()
    await press('I forgot my password')
    await press('Submit')
    await screen.findByText('Please enter an email address')
    await type('Email Address', 'kim@example.com')
    tellProvider('fail')
    await press('Submit')
    await screen.findByText('Error occurred!')
    tellProvider('normal')
    // The portal's own page or an empty response means that the request didn't reach the password page.
    for (const page of ['<body><div id="app"></div></body>', '']) {
      vi.spyOn(provider, 'fetch').mockResolvedValueOnce(new Response(page))
      await press('Submit')
      await waitFor(() => expect(screen.queryByText('Processing Information')).toBeNull())
      await screen.findByText('Error occurred!')
    }
    await type('Captcha', '42')
    await press('Submit')
    await screen.findByText(/We have sent instructions/)
    const request = requests.filter(({ address }) => address === '/password.php').at(-1)
    expect(request?.body).toBe('ajax=1&email=kim%40example.com&g-recaptcha-response=&captcha=42')
    expect(request?.headers.get('sessionid')).toBeNull()
  })

  it.each([
    ['a.b+c@mail.sample.example', true],
    ['a@example.c', false],
    ['a b@example.com', false],
    ['@example.com', false],
  ])('isEmailAddress("%s") returns %s', (text, expected) => expect(isEmailAddress(text)).toBe(expected))

  it.each([
    ['http://my.halvex.test/login', 'https://my.halvex.test/password.php'],
    ['https://my.halvex.test:8443/portal/login', 'https://my.halvex.test:8443/portal/password.php'],
    ['http://localhost:5173/login', 'http://localhost:5173/password.php'],
  ])('on %s, uses the password page %s', (page, address) => {
    expect(passwordPageAddress(new URL(page) as unknown as Location)).toBe(address)
  })
})

it.each([
  [4, 250, [0, 1, 2, 3, 4]],
  [0, 50, [0]],
])('counts up to %i in steps of %i milliseconds', (end, step, expected) => {
  vi.useFakeTimers()
  const shown: number[] = []
  animateCounter(end, value => shown.push(value))
  vi.advanceTimersByTime(10 * step)
  expect(shown).toEqual(expected)
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})
