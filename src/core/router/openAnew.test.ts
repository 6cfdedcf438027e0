import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { changing } from '@/core/api/newestLoad'
import { confirm, showSuccess } from '@/core/dialogs/dialogs'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { holdPage, openAnew } from './openAnew'

/** Starts work that runs until `end` is called. */
function begin(keep = changing<void>) {
  let end = () => {}
  const change = keep(() => new Promise<void>(resolve => (end = resolve)))
  return { change, end }
}
const moment = () => new Promise(resolve => setTimeout(resolve, 20))

/** Replaces `location.assign`, to detect full page loads. */
const load = vi.fn()

/** Opens a page as if a newer release had replaced its files. */
async function openOldPage() {
  load.mockClear()
  const { origin, pathname, search, hash } = location
  const router = await openScreen('/')
  vi.stubGlobal('location', { origin, pathname, search, hash, assign: load })
  vi.stubGlobal('fetch', () => Promise.resolve(new Response()))
  return router
}

it.each([
  ['a change', changing<void>],
  ['work in `holdPage`', holdPage<void>],
])('delays a reload until %s has ended and the customer has closed its message', async (_, keep) => {
  const router = await openOldPage()
  const { change, end } = begin(keep)
  const told = change.then(() => showSuccess('It is saved.'))
  const opened = openAnew(router.currentRoute.value, true)
  await moment()
  expect(load).not.toHaveBeenCalled()
  end()
  await screen.findByText('It is saved.')
  await moment()
  expect(load).not.toHaveBeenCalled()
  await press('OK')
  await Promise.all([told, opened])
  expect(load).toHaveBeenCalledOnce()
})

it('does not interrupt a change that the customer confirms while a reload is pending', async () => {
  const router = await openOldPage()
  const opened = openAnew(router.currentRoute.value, true)
  const asked = confirm({ text: 'Delete it?', confirmText: 'Delete' })
  const begun = asked.then(() => begin())
  await press('Delete')
  const { end } = await begun
  await moment()
  expect(load).not.toHaveBeenCalled()
  end()
  await opened
  expect(load).toHaveBeenCalledOnce()
})

it('shows a refusal in a dialog, not on the page, while a reload is pending', async () => {
  const router = await openOldPage()
  await router.push('/account/pass')
  for (const label of ['New Password', 'Confirm Password'])
    await userEvent.type(await screen.findByLabelText(label), 'Halvex#2027')
  let refuse = () => {}
  vi.stubGlobal('fetch', (address: string) =>
    address === '/'
      ? Promise.resolve(new Response())
      : new Promise(resolve => (refuse = () => resolve(Response.json({ success: false, text: 'Not now.' })))),
  )
  await press('Update Password')
  const opened = openAnew(router.currentRoute.value, true)
  await screen.findByText('Please wait!')
  refuse()
  await waitFor(() => within(screen.getByRole('dialog')).getByText('Not now.'))
  await moment()
  expect(load).not.toHaveBeenCalled()
  await press('OK')
  await opened
  expect(load).toHaveBeenCalledOnce()
})

it('checks the server before it fetches lost files, which could delay the answer on a slow connection', async () => {
  const router = await openOldPage()
  const lost = document.head.appendChild(document.createElement('link'))
  Object.assign(lost, { rel: 'modulepreload', href: '/assets/lost.js' })
  let isBusy = false
  vi.stubGlobal('fetch', (address: string) => {
    isBusy ||= address === lost.href
    return isBusy ? Promise.reject(new Error('It took too long')) : Promise.resolve(new Response())
  })
  await openAnew(router.currentRoute.value, true)
  lost.remove()
  expect(isBusy).toBe(true)
  expect(load).toHaveBeenCalledOnce()
})

it.each(['/nowhere', '/'])('does not load an address that was abandoned for %s', async path => {
  const router = await openOldPage()
  const stop = router.beforeResolve(({ path }) => {
    if (path === '/elsewhere') throw new Error('The page is gone')
  })
  const { end } = begin()
  await router.push('/elsewhere').catch(() => undefined)
  stop()
  await router.push(path)
  end()
  await moment()
  expect(load).not.toHaveBeenCalled()
  expect(screen.queryByText(/page could not be loaded/)).toBeNull()
})
