import { screen } from '@testing-library/vue'
import { it, vi } from 'vitest'
import { changing } from '@/core/api/newestLoad'
import { confirm } from '@/core/dialogs/dialogs'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { openAnew } from './openAnew'

it('cuts off nothing that a question has begun while the page waited for its answer', async () => {
  const router = await openScreen('/')
  vi.stubGlobal('fetch', () => Promise.resolve(new Response()))
  const opened = openAnew(router.currentRoute.value, true)
  const asked = confirm({ text: 'Delete it?', confirmText: 'Delete' })
  let end: () => void = () => undefined
  void asked.then(() => changing(() => new Promise<void>(resolve => (end = resolve))))
  await press('Delete')
  await opened
  screen.getByText(/page could not be loaded/)
  end()
})
