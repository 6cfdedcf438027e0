import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { useAuthStore } from '@/core/stores/authStore'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { sent, tellProvider } from '#tests/provider'
import { confirm, pleaseWaitDialog, showSuccess } from './dialogs'

it('closes questions and wait dialogs when the page changes, and all dialogs when the session ends', async () => {
  const router = await openScreen('/')
  const answer = confirm({ text: 'Delete it?', confirmText: 'Yes' })
  const closeWait = pleaseWaitDialog('Searching')
  void showSuccess('The first one is deleted.')
  await screen.findByText('The first one is deleted.')
  // Only the newest dialog is shown, so that none below it can be pressed by mistake.
  expect(screen.getAllByRole('dialog')).toHaveLength(1)

  await router.push('/tickets')
  expect(await answer).toBe(false)
  await press('OK')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  closeWait()

  void showSuccess('The second one is deleted.')
  await screen.findByText('The second one is deleted.')
  await useAuthStore().logout()
  expect(screen.queryByRole('dialog')).toBeNull()
})

it('does not order again when the customer presses Enter repeatedly to close a message', async () => {
  await openScreen('/vps/12/buy_ip')
  const order = await screen.findByRole('button', { name: 'Place Order' })
  tellProvider('lost', '/buy_ip')
  await userEvent.click(order)
  tellProvider('normal')
  const ok = await screen.findByRole('button', { name: 'OK' })
  ok.focus()
  await userEvent.keyboard('{Enter}')
  await waitFor(() => expect(order).toHaveProperty('disabled', false))
  order.focus()
  await userEvent.keyboard('{Enter}')
  expect(sent('POST /vps/12/buy_ip')).toHaveLength(1)
  // A press after another key is intended.
  await userEvent.keyboard('{Shift}{Enter}')
  await waitFor(() => expect(sent('POST /vps/12/buy_ip')).toHaveLength(2))
})
