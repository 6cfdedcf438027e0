import userEvent from '@testing-library/user-event'
import { screen } from '@testing-library/vue'

/** Waits for a button and clicks it. */
export const press = async (name: string | RegExp) =>
  userEvent.click(await screen.findByRole('button', { name }))
