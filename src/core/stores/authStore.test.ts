import { screen, waitFor } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { OutdatedAnswer } from '@/core/api/failures'
import { translator } from '@/core/messages/translator'
import { router } from '@/core/router/router'
import { closePortal, openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, sent, tellProvider } from '#tests/provider'
import { useAccountStore } from './accountStore'
import { useAlertStore } from './alertStore'
import { useAuthStore } from './authStore'
import { useSiteStore } from './siteStore'

const password = 'Halvex#2026'
const signIn = (name: string) => useAuthStore().login({ login: `${name}@example.com`, passwd: password })

describe('signing in', () => {
  it('resets the stores, and opens the address that the visitor wanted', async () => {
    await openScreen('/vps?x=1', { as: null })
    const auth = useAuthStore()
    const site = useSiteStore()
    expect(auth.returnUrl).toBe('/vps?x=1')
    site.setSideMenu('of the one before')
    auth.remember = true
    const stored = vi.spyOn(Storage.prototype, 'setItem')

    await auth.login({ login: 'kim@example.com', passwd: password })
    expect(router.currentRoute.value.fullPath).toBe('/vps?x=1')
    expect(auth.returnUrl).toBeNull()
    expect(site.sidemenu).toBe('')
    expect(stored.mock.calls.map(([key]) => key)).toEqual(['remember', 'user', 'sessionId', 'customer'])
    expect(localStorage.getItem('remember')).toBe('true')
    expect(JSON.stringify(localStorage)).not.toContain(password)
  })

  it.each([
    ['tfa@example.com', 'tfa', /authenticator/],
    ['code@example.com', 'verify', /e-mail address/],
    ['captcha@example.com', 'captcha', /image/],
  ] as const)('shows %s the additional input that the provider asks for', async (login, input, message) => {
    await openScreen('/login', { as: null })
    const auth = useAuthStore()
    await auth.login({ login, passwd: password })
    expect(auth.opts[input]).toBe(true)
    expect(useAlertStore().alert?.message).toMatch(message)
    await auth.login({ login, passwd: password, [input]: '123456' })
    expect(auth.loggedIn()).toBe(true)
  })

  it.each([
    ['an HTML error page', () => new Response('<h1>Bad gateway</h1>', { status: 502 }), /could not answer/],
    ['an answer of null', () => Response.json(null), /could not answer/],
    ['an answer without a session', () => Response.json({ name: 'Kim' }), /could not answer/],
    ['an `error` with HTTP status 200', () => Response.json({ error: 'Locked' }), /Locked/],
    [
      'a `status` of "error" with HTTP status 200',
      () => Response.json({ status: 'error', message: 'Locked' }),
      /Locked/,
    ],
  ])('shows an alert after %s', async (_, answer, words) => {
    await openScreen('/login', { as: null })
    vi.stubGlobal('fetch', () => Promise.resolve(answer()))
    await useAuthStore().login({ login: 'kim@example.com', passwd: password })
    expect(useAlertStore().alert?.message).toMatch(words)
    expect(router.currentRoute.value.path).toBe('/login')
    expect(localStorage).toHaveLength(0)
  })
})

it('signs in even if the next page fails to load, and reports only that', async () => {
  await openScreen('/login', { as: null })
  const stop = router.beforeResolve(() => Promise.reject(new TypeError('Failed to fetch')))
  expect(await useAuthStore().login({ login: 'kim@example.com', passwd: password })).toBe(true)
  stop()
  await waitFor(() => expect(useAlertStore().alert?.message).toMatch(/page could not be loaded/))
})

describe('the next sign-in', () => {
  const expire = async () => {
    provider.sessions.clear()
    await apiClient.get(apiAddress('account')).catch(() => undefined)
  }
  const leaveAndGoBack = async () => {
    await useAuthStore().logout()
    router.back()
    await waitFor(() => expect(useAuthStore().returnUrl).toBeTruthy())
  }

  it.each([
    ['an expired session', 'the same customer', expire, 'kim', '/users?x=1', 'unsent'],
    ['an expired session', 'another customer', expire, 'new', '/', null],
    ['signing out and going back', 'another customer', leaveAndGoBack, 'new', '/', null],
  ])('after %s opens the right page for %s', async (_, __, end, next, address, typed) => {
    await openScreen('/users?x=1')
    sessionStorage.setItem('typed', 'unsent')
    await end()
    expect(router.currentRoute.value.path).toBe('/login')
    await signIn(next)
    expect(router.currentRoute.value.fullPath).toBe(address)
    expect(sessionStorage.getItem('typed')).toBe(typed)
  })
})

describe('an expired session', () => {
  it('opens the sign-in screen with an explanation', async () => {
    await openScreen('/')
    provider.sessions.clear()
    await expect(apiClient.get(apiAddress('account'))).rejects.toBeInstanceOf(OutdatedAnswer)
    expect(router.currentRoute.value.path).toBe('/login')
    expect(useAlertStore().alert?.message).toMatch(/expired/)
    expect(localStorage.getItem('sessionId')).toBeNull()
  })

  it('is reported once, without an error for the request that was refused', async () => {
    await openScreen('/dns/501')
    await press(/^Delete Record: TXT/)
    provider.sessions.clear()
    await press('Yes, delete it.')
    expect((await screen.findByRole('alert')).textContent).toMatch(/session has expired/)
    await new Promise(resolve => setTimeout(resolve))
    expect(screen.queryByRole('dialog')).toBeNull()
    // The page that was left does not load its records again.
    expect(sent('GET /dns')).toHaveLength(1)
  })

  it('does not remove a newer session that another tab has stored', async () => {
    await openScreen('/')
    signInAs('new')
    provider.sessions.clear()
    await apiClient.get(apiAddress('account')).catch(() => undefined)
    expect(useAuthStore().loggedIn()).toBe(false)
    expect(JSON.parse(localStorage.getItem('user')!)).toMatchObject({ name: 'Nele New' })
  })
})

describe('signing out', () => {
  it('in another tab ends the session here too', async () => {
    await openScreen('/')
    const { sessionId } = useAuthStore()
    const tell = (oldValue: string | null, newValue: string | null) =>
      dispatchEvent(new StorageEvent('storage', { key: 'sessionId', oldValue, newValue }))
    tell('of somebody else', null)
    tell(sessionId, 'the next one')
    expect(useAuthStore().loggedIn()).toBe(true)
    tell(sessionId, null)
    await screen.findByText(/Your session has ended/)
    expect(router.currentRoute.value.path).toBe('/login')
    expect(document.body.textContent).not.toContain('Kim')
  })

  it('in another tab hides unsent input from the next customer, even after a reload here', async () => {
    await openScreen('/')
    sessionStorage.setItem('typed', 'unsent')
    const { sessionId: oldValue } = useAuthStore()
    dispatchEvent(new StorageEvent('storage', { key: 'sessionId', oldValue, newValue: null }))
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/login'))
    closePortal()
    await openScreen('/login', { as: null })
    await signIn('new')
    expect(sessionStorage.getItem('typed')).toBeNull()

    // The browser may have suspended this tab, so that it missed the sign-out.
    sessionStorage.setItem('typed', 'unsent')
    closePortal()
    await openScreen('/', { as: 'kim' })
    expect(sessionStorage.getItem('typed')).toBeNull()
  })

  it('keeps the stored data of another customer who has signed in on another tab', async () => {
    await openScreen('/')
    signInAs('new')
    localStorage.setItem('customer 2 payments', 'on their way')
    await useAuthStore().logout()
    expect(localStorage.getItem('customer 2 payments')).toBe('on their way')
  })

  it('removes the stored session at once, and waits for the provider for at most five seconds', async () => {
    await openScreen('/')
    localStorage.setItem('customer 1001 payments', 'on their way')
    tellProvider('silent')
    vi.useFakeTimers()
    const auth = useAuthStore()
    const done = auth.logout()
    // Anybody who opens the portal now is not signed in.
    expect([localStorage.getItem('sessionId'), localStorage.getItem('user')]).toEqual([null, null])
    await vi.advanceTimersByTimeAsync(4900)
    expect(auth.loggedIn()).toBe(true)
    await vi.advanceTimersByTimeAsync(200)
    vi.useRealTimers()
    await done
    expect(auth.loggedIn()).toBe(false)
    expect(router.currentRoute.value.path).toBe('/login')
    expect(localStorage).toHaveLength(0)
  })

  it('does not end a session that has started in the meantime', async () => {
    await openScreen('/')
    tellProvider('silent', '/logout')
    vi.useFakeTimers()
    const auth = useAuthStore()
    const done = auth.logout()
    const { id } = signInAs('new')
    auth.install({ name: 'Next' }, id)
    await vi.advanceTimersByTimeAsync(5000)
    await done
    expect(auth.sessionId).toBe(id)

    const next = auth.logout()
    await vi.advanceTimersByTimeAsync(5000)
    vi.useRealTimers()
    await next
    expect(auth.loggedIn()).toBe(false)
  })

  it('removes unsent input and the stored language, which a reload uses until then', async () => {
    await openScreen('/', { as: 'arabic' })
    await waitFor(() => expect(document.documentElement.dir).toBe('rtl'))
    closePortal()
    sessionStorage.setItem('typed', 'unsent')
    vi.spyOn(navigator, 'languages', 'get').mockReturnValue(['de'])
    await openScreen('/login', { as: null })
    expect(translator.global.locale.value).toBe('ar')
    await useAuthStore().logout()
    // One of the screen's own texts, and one of the common texts.
    await screen.findByRole('button', { name: 'Anmelden' })
    await screen.findByRole('button', { name: 'Registrieren' })
    expect([...Object.keys(localStorage), ...Object.keys(sessionStorage)]).toEqual([])
  })
})

describe('a sudo session', () => {
  it('takes its user from the account, and keeps nothing of the previous customer', async () => {
    await openScreen('/vps')
    useAuthStore().changeUser({ firstName: 'Kim' })
    sessionStorage.setItem('typed', 'unsent')
    const { id } = provider.openSession(
      provider.customers.find(({ login }) => login === 'deutsch@example.com')!,
    )
    useAuthStore().sudo(id)
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/'))
    expect(JSON.parse(localStorage.getItem('user')!)).toEqual({
      account_id: 1007,
      account_lid: 'deutsch@example.com',
      gravatar: '/provider/avatar.svg',
      ima: 'client',
      name: 'Dörte Deutsch',
      sessionId: id,
    })
    expect(sessionStorage.getItem('typed')).toBeNull()
    // The "remember me" choice is only stored when the customer signs in.
    expect(localStorage.getItem('remember')).toBeNull()
  })

  it('stores no user and opens no page when the provider refuses it', async () => {
    await openScreen('/login', { as: null })
    useAuthStore().sudo('forged')
    await waitFor(() => expect(useAuthStore().sessionId).toBeNull())
    await waitFor(() => expect(requests.at(-1)?.address).toBe('/logout'))
    expect(localStorage.getItem('user')).toBeNull()
    expect(router.currentRoute.value.path).toBe('/login')
  })
})

describe('the account', () => {
  it('is requested once for all calls of loadOnce, and sets the language', async () => {
    await openScreen('/login', { as: null })
    signInAs('arabic')
    useAuthStore().$reset()
    const account = useAccountStore()
    await Promise.all([account.loadOnce(), account.loadOnce()])
    await account.loadOnce()
    expect(sent('GET /account')).toHaveLength(1)
    await waitFor(() => expect(document.documentElement).toMatchObject({ lang: 'ar', dir: 'rtl' }))
    // Wait until its texts have loaded, or until a warning says that they are missing.
    await waitFor(() => {
      const notes: unknown[] = vi.mocked(console.warn).mock.calls.flat()
      expect([...notes, ...Object.keys(translator.global.getLocaleMessage('ar'))].join()).toContain('common')
    })
  })

  it.each([
    [0, ''],
    ['0', ''],
    [null, ''],
    ['0471', '0471'],
  ])('reads the PIN %j as %j', async (answered, pin) => {
    changeAnswer('/account', ({ data }) => ({ data: { ...(data as object), pin: answered } }))
    await openScreen('/login', { as: 'kim' })
    await useAccountStore().load()
    expect(useAccountStore().data.pin).toBe(pin)
  })

  it('keeps the previous record when a load fails', async () => {
    await openScreen('/')
    const account = useAccountStore()
    await account.loadOnce()
    tellProvider('fail')
    await account.load()
    expect(account).toMatchObject({ loading: false, data: { account_id: 1001 } })
  })

  it('keeps the newest record when a stale answer arrives late', async () => {
    await openScreen('/')
    const account = useAccountStore()
    await account.loadOnce()
    const answers: ((answer: Response) => void)[] = []
    vi.stubGlobal('fetch', () => new Promise<Response>(resolve => answers.push(resolve)))
    const loads = [account.load(), account.load()]
    const record = (name: string) => Response.json({ ...account.$state, data: { ...account.data, name } })
    answers[1]!(record('new'))
    await loads[1]
    answers[0]!(record('old'))
    await loads[0]
    expect(account).toMatchObject({ hasFailed: false, data: { name: 'new' } })
  })
})

it('signs in and out even if the browser blocks site data', async () => {
  const forbidden = vi.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
    throw new DOMException('Forbidden', 'SecurityError')
  })
  await openScreen('/login', { as: null })
  await signIn('kim')
  expect(router.currentRoute.value.path).toBe('/')
  await useAuthStore().logout()
  expect(router.currentRoute.value.path).toBe('/login')
  forbidden.mockRestore()
})

it('ignores a corrupt user record', () => {
  for (const spoilt of ['{', 'null', '[1]', '"x"']) {
    localStorage.setItem('user', spoilt)
    useAuthStore().$reset()
    expect(useAuthStore().user).toEqual({})
  }
})
