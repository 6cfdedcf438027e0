import userEvent from '@testing-library/user-event'
import { screen, within } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { changing } from '@/core/api/newestLoad'
import { confirm, showSuccess } from '@/core/dialogs/dialogs'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { holdPage, openAnew } from './openAnew'

/** Begins something, and ends it when it is told to. */
function begin(keep = changing<void>) {
  let end = () => {}
  const change = keep(() => new Promise<void>(resolve => (end = resolve)))
  return { change, end }
}
const moment = () => new Promise(resolve => setTimeout(resolve, 20))

/** Where a full load leads. */
const load = vi.fn()

/** Opens a page whose release is gone. */
async function openOldPage() {
  load.mockClear()
  const { origin, pathname, search, hash } = location
  const router = await openScreen('/')
  vi.stubGlobal('location', { origin, pathname, search, hash, assign: load })
  vi.stubGlobal('fetch', () => Promise.resolve(new Response()))
  return router
}

it.each([
  ['is under way', changing<void>],
  ['goes on after its request', holdPage<void>],
])('opens a page anew when what %s has ended, and was told and read', async (_, keep) => {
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

it('cuts off nothing that a question has begun while the page waited for its answer', async () => {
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

it('tells in a dialog what the page would tell on itself', async () => {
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
  refuse()
  const dialog = within(await screen.findByRole('dialog'))
  dialog.getByText('Not now.')
  await moment()
  expect(load).not.toHaveBeenCalled()
  await userEvent.click(dialog.getByRole('button', { name: 'OK' }))
  await opened
  expect(load).toHaveBeenCalledOnce()
})

it('asks for the page before the files that were lost, which hold up its answer on a slow line', async () => {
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

it.each(['/nowhere', '/'])('forgets an address that was given up for %s', async path => {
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
