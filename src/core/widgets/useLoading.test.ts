import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { changing } from '@/core/api/newestLoad'
import { openScreen } from '#tests/openScreen'
import { changeAnswer, sent } from '#tests/provider'

type Fields = Record<string, Record<string, object>>

/** The address, the label of a field, and what differs in the provider's answer when the data is loaded again. */
it.each<[string, string | RegExp, (answer: Record<string, unknown>) => unknown]>([
  ['/mail/order', 'Package', answer => ({ ...answer, currencySymbol: '€' })],
  ['/websites/order', 'Domain', answer => ({ ...answer, currencySymbol: '€' })],
  ['/domains/order/brand-new.shop/register', /^Phone/, answer => ({ ...answer, whois_cost: 3 })],
  [
    '/domains/10044/contact',
    /^Phone/,
    answer => ({ ...answer, first_name: { ...(answer as Fields).first_name, value: 'Kimberly' } }),
  ],
  [
    '/vps/12/reverse_dns',
    '203.0.113.12',
    answer => ({ ips: { ...(answer as Fields).ips, '203.0.113.13': '' } }),
  ],
])('%s keeps the typed value when its data is reloaded after a change', async (path, label, change) => {
  let end: () => void = () => undefined
  const done = changing(() => new Promise<void>(resolve => (end = resolve)))
  await openScreen(path)
  const field = await screen.findByLabelText<HTMLInputElement | HTMLSelectElement>(label)
  if (field instanceof HTMLSelectElement) await userEvent.selectOptions(field, field.options[1]!)
  else await userEvent.type(field, '7')
  const typed = field.value

  changeAnswer(path, change)
  end()
  await done
  await waitFor(() => expect(sent(`GET ${path}`)).toHaveLength(2))
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(screen.getByLabelText<HTMLInputElement>(label).value).toBe(typed)
})
