import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { vps, vpsOf } from '#fake-provider/records/vps'
import { openScreen, signInAs } from '#tests/openScreen'
import { tellProvider } from '#tests/provider'
import { readAs } from '@/core/api/readAs'
import { summarize, unpaidInvoices } from './unpaidInvoices'

const money = /^\$\d+\.\d\d$/

const cardOf = async (heading: string) =>
  within((await screen.findByRole('heading', { name: heading })).closest('section')!)

it('summarizes the account and lists its services by kind', async () => {
  await openScreen('/')
  await screen.findByText('Welcome, Kim Sample')
  await screen.findByText('192.0.2.44')
  await (await cardOf('Prepay Balance')).findByText(money)
  await (await cardOf('Unpaid Invoices')).findByText('3')
  const cart = await cardOf('Cart')
  await cart.findByText(money)
  expect(cart.getByRole('link').getAttribute('href')).toBe('/cart')
  await screen.findByText('4711')
  const ticket = await screen.findByRole('row', { name: /How do I add a second address to my VPS/ })
  expect(within(ticket).getByRole('link').getAttribute('href')).toBe('/tickets/HVX-204-88121')
  const servers = await cardOf('VPS')
  const entry = await servers.findByRole('link', { name: 'db1.sample.example' })
  expect(entry.getAttribute('href')).toBe('/vps/15')
  servers.getByText('3 active services')
  expect(screen.getByLabelText('Affiliate URL')).toHaveProperty('value', 'https://www.halvex.example/r/1001')
})

it('shows new customers what to order, and their first service once they have one', async () => {
  const session = signInAs('new')
  const router = await openScreen('/home', { as: null })
  const welcome = await cardOf('Your account is ready')
  expect(welcome.getByRole('link', { name: 'Domains' }).getAttribute('href')).toBe('/domains/order')
  await waitFor(() => expect(screen.queryByText('Recent Tickets')).toBeNull())

  vpsOf(session).push(vps())
  await router.push('/floating_ips/order')
  await router.push('/home')
  await (await cardOf('VPS')).findByText('1 active service')
  expect(screen.queryByText('Your account is ready')).toBeNull()
  const offered = (await cardOf('Order Now'))
    .getAllByRole('link')
    .map(({ textContent }) => textContent.trim())
  expect(offered).toContain('Floating IPs')
  expect(offered).not.toContain('VPS')
  expect(offered).not.toContain('Scrub IPs')
})

it("shows an error in the customer's language", async () => {
  localStorage.setItem('locale', 'de')
  tellProvider('fail', '/account')
  await openScreen('/')
  const alert = (await screen.findByText('Ihre PIN für Anrufe konnte nicht geladen werden.')).closest(
    '[role=alert]',
  )
  within(alert as HTMLElement).getByRole('button', { name: 'Erneut versuchen' })
})

it.each([
  ['/billing', 'Your balance and invoices could not be loaded', money],
  ['/account', 'Your call-in PIN could not be loaded', '4711'],
  ['/account', 'Your affiliate address could not be loaded', '4711'],
  ['/tickets', 'Your tickets could not be loaded', 'Reverse DNS for mail'],
  ['/search', 'Your services could not be loaded', 'sample-shop.example'],
  ['/domains', 'The provider could not answer', 'sample-shop.example'],
])('when %s fails, shows "%s" beside the other sections, and can retry', async (part, words, missing) => {
  tellProvider('fail', part)
  await openScreen('/')
  const alert = (await screen.findByText(words, { exact: false })).closest<HTMLElement>('[role=alert]')!
  await screen.findByText(part === '/tickets' ? '4711' : 'Invoice for my accountant')
  expect(screen.queryAllByText(missing)).toEqual([])

  tellProvider('normal')
  await userEvent.click(within(alert).getByRole('button', { name: 'Try again' }))
  await screen.findAllByText(missing)
  expect(screen.queryByText(words, { exact: false })).toBeNull()
})

it.each([
  ['/search', /Your services could not be loaded/, 'Your account is ready'],
  ['/vps', '15', 'No active services'],
  ['/tickets', 'HVX-204-88121', /Invalid|1970/],
])('draws no wrong conclusions when the answer of %s lacks fields', async (part, known, claim) => {
  tellProvider('gaps', part)
  await openScreen('/')
  await screen.findByText(known)
  expect(screen.queryByText(claim)).toBeNull()
})

it('totals the unpaid invoices like the cart, without those for prepaid funds', () => {
  const invrows = {
    1: { invoices_amount: '1,010.50' },
    2: { invoices_amount: 4.25 },
    3: { invoices_amount: '50', prepay_invoice: 1 },
  }
  const figuresOf = (cart: object) =>
    summarize(readAs(unpaidInvoices, { currencySymbol: '€', prepay: '7', ...cart }))
  expect(figuresOf({ invrows })).toEqual({ prepay: '€7.00', count: 2, amount: '€1014.75' })
  // With an unreadable amount the total is unknown, rather than too low.
  const unread = { ...invrows, 2: { invoices_amount: 'soon' } }
  expect(figuresOf({ invrows: unread })).toEqual({ prepay: '€7.00', count: 2, amount: '–' })
})
