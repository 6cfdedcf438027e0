import { expect, it } from 'vitest'
import { useAlertStore } from '@/core/stores/alertStore'
import { useAuthStore } from '@/core/stores/authStore'
import { openScreen } from '#tests/openScreen'
import { isPublic } from './routeGuard'

it.each([
  ['/login', true],
  ['/sudo/abc', true],
  ['/logout', true],
  ['/loginx', false],
  ['/', false],
  ['/vps/login', false],
])('%s is public: %s', (path, expected) => expect(isPublic(path)).toBe(expected))

it('sends a visitor to the sign-in screen and remembers his way', async () => {
  const router = await openScreen('/vps/12/invoices?x=1#y', { as: null })
  expect(router.currentRoute.value.path).toBe('/login')
  expect(useAuthStore().returnUrl).toBe('/vps/12/invoices?x=1#y')
})

it('takes the alert away with the screen that it was for', async () => {
  const router = await openScreen('/')
  const alert = useAlertStore()
  alert.error('old')
  await router.push('/nowhere')
  expect(alert.alert).toBeNull()
})
