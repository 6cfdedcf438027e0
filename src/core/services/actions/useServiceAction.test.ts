import { screen, waitFor } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { provider } from '#tests/provider'

it.each([
  { answer: {}, told: 'Success!' },
  { answer: { success: true, message: '' }, told: 'Success!' },
  { answer: { message: 'It is <b>done</b>.' }, told: 'It is done.' },
  { answer: 'It is done.', told: 'It is done.' },
  { answer: { text: 'Billed.', invoice: 20605 }, told: 'Billed.', cart: '/cart/20605' },
  { answer: { text: 'Billed.', invoice: 'SERVICEvps12' }, told: 'Billed.', cart: '/cart/SERVICEvps12' },
  { answer: { text: 'Billed.', iids: ['7', '8'], invoice: 9 }, told: 'Billed.', cart: '/cart/7,8' },
  { answer: { text: 'Free.', iids: [], invoice: '0' }, told: 'Free.' },
])('shows $told for the response $answer (cart: $cart)', async ({ answer, told, cart }) => {
  const { fetch } = provider
  vi.spyOn(provider, 'fetch').mockImplementation(request =>
    request.url.endsWith('/change_hostname') ? Promise.resolve(Response.json(answer)) : fetch(request),
  )
  const path = '/vps/12/change_hostname'
  const router = await openScreen(path)
  await press('Update Hostname')
  const dialog = await screen.findByRole('dialog')
  await waitFor(() => expect(dialog.textContent).toContain(told))
  await waitFor(() => expect(router.currentRoute.value.path).toBe(cart ?? path))
})
