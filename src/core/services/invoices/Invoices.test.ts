import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, requests, tellProvider } from '#tests/provider'

const rows = () => screen.getAllByRole('row').slice(1)
const column = (position: number) =>
  rows().map(row => within(row).getAllByRole('cell')[position]?.textContent)

it('lists the invoices of a service newest first, and searches and sorts them', async () => {
  await openScreen('/vps/12/invoices')
  await screen.findByText('2026-12-15')
  const dates = column(1)
  expect(dates).toEqual([...dates].sort().reverse())

  const amount = screen.getByRole('columnheader', { name: 'Amount' })
  await press('Amount')
  expect(amount.getAttribute('aria-sort')).toBe('ascending')
  expect(column(3)).toEqual([...column(3)].sort())

  const search = screen.getByRole('searchbox', { name: 'Search' })
  for (const [wanted, found] of [
    ['2026-12', '20.00'],
    ['27.00', '27.00'],
    ['true', undefined],
  ] as const) {
    await userEvent.clear(search)
    await userEvent.type(search, wanted)
    expect(column(3)).toEqual([found])
  }
})

it('lists invoices with missing values, and sorts these values last', async () => {
  const invoices = {
    lost: { invoices_date: '2026-12-01', invoices_amount: '5' },
    first: { invoices_id: '7', invoices_amount: '1,250' },
    second: { invoices_id: 12, invoices_amount: 300 },
  }
  changeAnswer('/invoices', () => ({ invoices }))
  await openScreen('/vps/12/invoices')
  await screen.findByText('2026-12-01')
  expect(column(0)).toEqual(['12', '7', ''])
  await press('ID ▼')
  expect(column(0)).toEqual(['7', '12', ''])
  await press('Amount')
  expect(column(3)).toEqual(['5.00', '300.00', '1250.00'])
})

it.each([[[]], [{ invoices: [] }], [{ invoices: null }]])('shows an empty list for %j', async none => {
  changeAnswer('/invoices', () => none)
  await openScreen('/vps/12/invoices')
  await screen.findByText('No data available')
})

it("expands an invoice's details, with its payment link and PDF", async () => {
  tellProvider('texts', '/invoices')
  await openScreen('/vps/12/invoices')
  await userEvent.click(await screen.findByText('2026-12-15'))
  const id = column(0)[0]
  expect(screen.getByRole('link', { name: 'Pay Now' }).getAttribute('href')).toBe(`/cart/${id}`)
  await press('PDF')
  await waitFor(() =>
    expect(requests.at(-1)?.address).toMatch(`/pdf.php?choice=view_invoice&module=vps&id=${id}&`),
  )
  await userEvent.click(screen.getAllByRole('button', { name: 'More Details' })[0]!)
  expect(screen.queryByRole('link', { name: 'Pay Now' })).toBeNull()
})

it('shows an error and a retry button when the invoices fail to load', async () => {
  tellProvider('fail', '/invoices')
  await openScreen('/vps/12/invoices')
  await screen.findByRole('alert')
  tellProvider('normal')
  await press('Try again')
  await screen.findByText('2026-12-15')
})
