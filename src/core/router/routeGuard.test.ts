import { waitFor } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { applyLocale, translator } from '@/core/messages/translator'
import { useAlertStore } from '@/core/stores/alertStore'
import { useAuthStore } from '@/core/stores/authStore'
import { openScreen } from '#tests/openScreen'
import { isPublic } from './publicPaths'

it.each([
  ['/login', true],
  ['/sudo/abc', true],
  ['/Logout', true],
  ['/loginx', false],
  ['/', false],
  ['/vps/login', false],
])('%s is public: %s', (path, expected) => expect(isPublic(path)).toBe(expected))

it('sends a visitor to the sign-in screen and remembers the address', async () => {
  const router = await openScreen('/vps/12/invoices?x=1#y', { as: null })
  expect(router.currentRoute.value.path).toBe('/login')
  expect(useAuthStore().returnUrl).toBe('/vps/12/invoices?x=1#y')
})

it.each([
  ['/signup/', '/signup'],
  ['/login/?a=1#b', '/login?a=1#b'],
])('redirects %s to %s', async (address, page) => {
  const router = await openScreen(address, { as: null })
  expect(router.currentRoute.value.fullPath).toBe(page)
})

it('clears the alert when the customer opens another screen', async () => {
  const router = await openScreen('/')
  const alert = useAlertStore()
  alert.error('old')
  await router.push('/nowhere')
  expect(alert.alert).toBeNull()
})

it('loads the texts of a screen before it opens', async () => {
  const router = await openScreen('/')
  const hasTexts = vi.fn(() => translator.global.te('floating_ips.list.title'))
  const stop = router.beforeEach(() => void hasTexts())
  await router.push('/floating_ips')
  stop()
  expect(hasTexts).toHaveReturnedWith(true)
})

it('loads the texts again if the language changes during the navigation', async () => {
  const router = await openScreen('/')
  const stop = router.beforeResolve(() => {
    applyLocale('de')
  })
  await router.push('/users')
  stop()
  await waitFor(() => expect(translator.global.te('users.title', 'de')).toBe(true))
  applyLocale('en')
})
