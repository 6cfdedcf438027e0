import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, sent, tellProvider } from '#tests/provider'
import { unpaidIcon } from '@/core/services/invoices/invoiceIcons'

// Reads the rows from the table, because finding every cell by its role takes seconds.
const rows = () => [...screen.getByRole<HTMLTableElement>('table').tBodies[0]!.rows]
const cell = (row: HTMLElement, column: number) =>
  (row as HTMLTableRowElement).cells[column]?.textContent ?? ''
const column = (position: number) => rows().map(row => cell(row, position).trim())
const choose = async (label: string, option: string) =>
  userEvent.selectOptions(await screen.findByLabelText(label), option)

describe('the invoice list', () => {
  it('starts with the newest invoice, and can be filtered, searched and sorted', async () => {
    await openScreen('/invoices')
    await screen.findByText('Domain renewal')
    expect(column(1).slice(0, 4)).toEqual(['2026-12-20', '2026-12-18', '2026-12-15', '2026-11-01'])

    await choose('Month', 'November')
    expect(column(1)).toEqual(['2026-11-01', '2025-11-01'])
    await choose('Year', '2025')
    expect(column(1)).toEqual(['2025-11-01'])
    await choose('Month', 'All')
    expect(new Set(column(1).map(date => date.slice(0, 4)))).toEqual(new Set(['2025']))

    await choose('Year', 'All')
    await userEvent.type(screen.getByRole('searchbox'), 'DOMAINS')
    expect(column(3)).toEqual(['Domain renewal'])
    await userEvent.clear(screen.getByRole('searchbox'))

    // Unpaid invoices have an empty date, which comes first, or last in descending order.
    await press('Paid On')
    expect(column(8).slice(0, 4)).toEqual(['', '', '', '2025-06-01'])
    await press('Paid On ▲')
    expect(column(8).at(-1)).toBe('')

    await press('Amount')
    await press('Amount ▲')
    expect(column(4).slice(0, 2)).toEqual(['$149.00', '$27.00'])
  })

  it('sorts amounts by their value, and shows invoices with missing fields', async () => {
    const rows = [
      { id: 7, amount: 'Rs. 1,500.00', paid: true },
      { id: 8, amount: 'Rs. 900.00', paid: 0 },
      { amount: 'Rs. 20.00', paid: 'Yes' },
    ]
    changeAnswer('/billing/invoices', () => ({ rows }))
    await openScreen('/invoices')
    await screen.findByText('Rs. 900.00')
    expect(column(0)).toEqual(['8', '7', ''])
    expect(screen.getAllByAltText(/^(Yes|No)$/).map(icon => icon.getAttribute('alt'))).toEqual([
      'No',
      'Yes',
      'Yes',
    ])
    await press('Amount')
    expect(column(4)).toEqual(['Rs. 20.00', 'Rs. 900.00', 'Rs. 1,500.00'])
  })

  it('changes pages, and returns to the first page when a filter changes', async () => {
    await openScreen('/invoices')
    await choose('Page Size', '10')
    expect(rows()).toHaveLength(10)
    await press('Next')
    await press('Next')
    await screen.findAllByText('Page 3 of 3')
    expect(rows()).toHaveLength(1)
    expect(screen.getByRole('button', { name: 'Next' })).toHaveProperty('disabled', true)
    await choose('Year', '2026')
    await screen.findAllByText('Page 1 of 2')
  })

  it('links to the services, and saves PDFs without a link that contains the session id', async () => {
    const saved = vi.fn<(blob: Blob) => string>(() => 'blob:pdf')
    Object.assign(URL, { createObjectURL: saved, revokeObjectURL: () => undefined })
    const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => undefined)
    await openScreen('/invoices')
    const row = await screen.findByRole('row', { name: /Domain renewal/ })
    const id = cell(row, 0).trim()
    expect(within(row).getByAltText('No').getAttribute('src')).toBe(unpaidIcon)
    const links = within(row).getAllByRole('link')
    expect(links.map(link => link.getAttribute('href'))).toEqual(['/domains/10041', `/invoices/${id}`])

    tellProvider('refuse', '/pdf.php')
    await userEvent.click(within(row).getByRole('button', { name: id }))
    await screen.findByText(/^Got error/)
    expect(saved).not.toHaveBeenCalled()
    await press('OK')
    tellProvider('normal')
    await userEvent.click(within(row).getByRole('button', { name: id }))
    await waitFor(() => expect(saved).toHaveBeenCalledTimes(1))
    await press('Export PDF')
    await waitFor(() => expect(saved).toHaveBeenCalledTimes(2))
    expect(click.mock.contexts.map(link => (link as HTMLAnchorElement).download)).toEqual([
      `invoice-${id}.pdf`,
      'invoices.pdf',
    ])
    expect(await saved.mock.calls[0]![0].text()).toContain(`Invoice ${id}: Domain renewal`)
    expect(document.body.innerHTML).not.toContain('session-')
  })

  it('opens the sign-in page if the session has expired when the customer requests a PDF', async () => {
    const router = await openScreen('/invoices')
    await screen.findByText('Domain renewal')
    provider.sessions.clear()
    await press('Export PDF')
    expect((await screen.findByRole('alert')).textContent).toMatch(/session has expired/)
    expect(router.currentRoute.value.path).toBe('/login')
    expect(screen.queryByRole('dialog')).toBeNull()
  })

  it('shows an error if it fails to load, and can retry', async () => {
    tellProvider('fail', '/billing/invoices')
    await openScreen('/invoices')
    await screen.findByRole('alert')
    expect(screen.queryByText('No data available')).toBeNull()
    tellProvider('normal')
    await press('Try again')
    await screen.findByText('Domain renewal')
  })
})

describe('an invoice', () => {
  it("shows the provider's markup, and leads back to the filtered list", async () => {
    await openScreen('/invoices')
    await screen.findByText('Domain renewal')
    await choose('Month', 'December')
    const row = await screen.findByRole('row', { name: /Domain renewal/ })
    const id = cell(row, 0)
    await userEvent.click(within(row).getByRole('link', { name: 'View Invoice' }))
    await screen.findByRole('heading', { name: `Invoice ${id}` })
    await userEvent.click(screen.getByRole('link', { name: /Back/ }))
    await screen.findByRole('row', { name: /Domain renewal/ })
    expect(new Set(column(1).map(date => date.slice(5, 7)))).toEqual(new Set(['12']))
    expect(sent('GET /billing/invoices')).toHaveLength(1)
  })

  it("isn't shown if its answer arrives after the customer has opened another one", async () => {
    const router = await openScreen('/invoices')
    await screen.findByText('Domain renewal')
    const [late, next] = column(0)
    vi.useFakeTimers({ shouldAdvanceTime: true })
    tellProvider('slow', `/invoices/${late}`)
    await router.push(`/invoices/${late}`)
    await waitFor(() => expect(sent(`GET /billing/invoices/${late}`)).toHaveLength(1))
    await router.push(`/invoices/${next}`)
    await screen.findByRole('heading', { name: `Invoice ${next}` })
    await vi.advanceTimersByTimeAsync(4000)
    expect(screen.getByRole('heading', { name: /^Invoice \d/ }).textContent).toBe(`Invoice ${next}`)
    vi.useRealTimers()
  })

  it("shows an error if it doesn't exist", async () => {
    await openScreen('/invoices/7')
    await waitFor(() => expect(screen.getByRole('alert').textContent).toMatch('There is no such invoice.'))
  })
})
