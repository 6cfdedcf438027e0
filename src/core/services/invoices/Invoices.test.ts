import userEvent from '@testing-library/user-event'
import { screen, within } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { tellProvider } from '#tests/provider'

const rows = () => screen.getAllByRole('row').slice(1)
const column = (position: number) =>
  rows().map(row => within(row).getAllByRole('cell')[position]?.textContent)

it('lists the invoices of one service, the newest first, and finds and sorts them', async () => {
  await openScreen('/vps/12/invoices')
  await screen.findByText('2026-12-15')
  const dates = column(1)
  expect(dates).toEqual([...dates].sort().reverse())

  const amount = screen.getByRole('columnheader', { name: 'Amount' })
  await press('Amount')
  expect(amount.getAttribute('aria-sort')).toBe('ascending')
  expect(column(3)).toEqual([...column(3)].sort())

  await userEvent.type(screen.getByRole('searchbox', { name: 'Search' }), '2026-12')
  expect(column(1)).toEqual(['2026-12-15'])
})

it("opens an invoice's details, which lead to its payment", async () => {
  tellProvider('texts', '/invoices')
  await openScreen('/vps/12/invoices')
  await userEvent.click(await screen.findByText('2026-12-15'))
  const id = column(0)[0]
  expect(screen.getByRole('link', { name: 'Pay Now' }).getAttribute('href')).toBe(`/cart/${id}`)
  expect(screen.getByRole('link', { name: 'PDF' }).getAttribute('href')).toMatch(
    new RegExp(`choice=view_invoice&module=vps&id=${id}&`),
  )
  await userEvent.click(screen.getAllByRole('button', { name: 'More Details' })[0]!)
  expect(screen.queryByRole('link', { name: 'Pay Now' })).toBeNull()
})

it('says that the invoices could not be loaded', async () => {
  tellProvider('fail', '/invoices')
  await openScreen('/vps/12/invoices')
  await screen.findByRole('alert')
  tellProvider('normal')
  await press('Try again')
  await screen.findByText('2026-12-15')
})
