import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { sent } from '#tests/provider'

const type = async (label: string, text: string) => userEvent.type(await screen.findByLabelText(label), text)
const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }))

it('takes a customer to where he wanted to go', async () => {
  const router = await openScreen('/nowhere?x=1', { as: null })
  await type('Email Address', 'kim@example.com')
  await type('Password', 'Halvex#2026')
  await press('Sign In')
  await waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/nowhere?x=1'))
  expect(sent('POST /login')).toEqual([{ login: 'kim@example.com', passwd: 'Halvex#2026', remember: false }])
  await screen.findByText('kim@example.com')
})
