import { expect, it, vi } from 'vitest'
import { failureText } from './failures'
import { requestPanelPage } from './panelPage'

const field = '<input type="password">'

it.each([
  ['its sign-in page', field, 'Your session has ended. Please sign in again.'],
  ['a password form and a "Log Out" link', `<a href="/bye">Log Out</a> ${field}`, ''],
  ['a password form and a "Sign out" link', `<a href="/bye">Sign out</a> ${field}`, ''],
])('detects whether the session has expired when the panel answers with %s', async (_, page, told) => {
  vi.stubGlobal('fetch', () => Promise.resolve(new Response(page)))
  const failure = await requestPanelPage('/vps/12/reset_password').catch((reason: unknown) => reason)
  expect(failureText(failure, '')).toBe(told)
})
