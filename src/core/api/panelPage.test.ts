import { expect, it, vi } from 'vitest'
import { failureText } from './failures'
import { requestPanelPage } from './panelPage'

const field = '<input type="password">'

it.each([
  ['its sign-in page', field, 'Your session has ended. Please sign in again.'],
  ['a page for changing the new password', `<a href="/bye">Log Out</a> ${field}`, ''],
  ['a page in other words', `<a href="/bye">Sign out</a> ${field}`, ''],
])('knows whether the panel has done it by %s', async (_, page, told) => {
  vi.stubGlobal('fetch', () => Promise.resolve(new Response(page)))
  const failure = await requestPanelPage('/vps/12/reset_password').catch((reason: unknown) => reason)
  expect(failureText(failure, '')).toBe(told)
})
