import userEvent from '@testing-library/user-event'
import { screen, within } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { tellProvider } from '#tests/provider'
import { summarize } from './unpaidInvoices'

it('sums up the account and lists his services by kind', async () => {
  await openScreen('/')
  await screen.findByText('Welcome, Kim Sample')
  await screen.findByText('$27.00')
  await screen.findByText('4711')
  await screen.findByText('How do I add a second address to my VPS?')
  const entry = await screen.findByRole('link', { name: 'db1.sample.example' })
  expect(entry.getAttribute('href')).toBe('/vps/15')
  expect(screen.getAllByText('3 active services')).toHaveLength(2)
  expect(screen.getByLabelText('Affiliate URL')).toHaveProperty('value', 'https://www.halvex.example/r/1001')
})

it('shows a new customer where to begin', async () => {
  await openScreen('/home', { as: 'new' })
  const welcome = (await screen.findByText('Your account is ready')).closest('section')!
  expect(within(welcome).getByRole('link', { name: 'Domains' }).getAttribute('href')).toBe('/domains/order')
  expect(screen.queryByText('Recent Tickets')).toBeNull()
})

it('holds back nothing for a request that fails, and tries it again on demand', async () => {
  tellProvider('fail', '/billing')
  await openScreen('/')
  await screen.findByRole('link', { name: 'sample.example' })
  const [alert] = await screen.findAllByRole('alert')
  tellProvider('normal')
  await userEvent.click(within(alert!).getByRole('button', { name: 'Try again' }))
  await screen.findByText('$42.50')
})

it('counts the purchase of prepaid funds as no debt', () => {
  const invrows = {
    1: { invoices_amount: '10.50' },
    2: { invoices_amount: 4.25 },
    3: { invoices_amount: '50', prepay_invoice: 1 },
  }
  expect(summarize({ invrows, currencySymbol: '€', prepay: '7' })).toEqual({
    prepay: '€7.00',
    count: 2,
    amount: '€14.75',
  })
})
