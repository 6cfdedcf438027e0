import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, requests, sent, tellProvider } from '#tests/provider'

const dialog = async (text: string | RegExp) => within(await screen.findByRole('dialog')).findByText(text)
const fill = async (label: string, text: string) => {
  const field = await screen.findByLabelText(label)
  await userEvent.clear(field)
  await userEvent.type(field, text)
}
const deletions = () => requests.filter(({ method }) => method === 'DELETE').map(({ address }) => address)

describe('the DNS manager', () => {
  it('adds a domain, and keeps the input when the provider refuses it', async () => {
    await openScreen('/dns')
    await fill('Domain Name', 'sample.example')
    await fill('IP', '203.0.113')
    await press('Add Domain')
    await screen.findByText('Must be a valid IP address')
    expect(sent('POST /dns/new')).toEqual([])

    await fill('IP', '203.0.113.50')
    await press('Add Domain')
    await screen.findByText('sample.example is here already.')
    await fill('Domain Name', 'another.example')
    await press('Add Domain')
    await screen.findByRole('link', { name: 'another.example' })
    expect(sent('POST /dns/new').at(-1)).toEqual({ domain: 'another.example', ip: '203.0.113.50' })
  })

  it('deletes the selected domain after a confirmation', async () => {
    await openScreen('/dns')
    await press('Delete Domain sample-shop.example')
    await dialog(/Are you sure you want to delete this domain\?\s+sample-shop.example/)
    await press('Cancel')
    expect(deletions()).toEqual([])
    await press('Delete Domain sample-shop.example')
    changeAnswer('/dns/502', () => ({ text: 'It is gone.' }))
    await press('Yes, delete it.')
    await dialog('It is gone.')
    expect(deletions()).toEqual(['/dns/502'])
    await waitFor(() => expect(screen.queryByRole('link', { name: 'sample-shop.example' })).toBeNull())
  })

  it('shows "No domains found" for an empty list, and an error if the list fails to load', async () => {
    tellProvider('fail', '/dns')
    await openScreen('/dns', { as: 'new' })
    await screen.findByRole('alert')
    expect(screen.queryByText('No domains found')).toBeNull()
    tellProvider('normal')
    await press('Try again')
    await screen.findByText('No domains found')
  })
})

describe('the DNS editor', () => {
  it('shows only the records of the zone in the URL', async () => {
    const router = await openScreen('/dns/501')
    await screen.findByText(/v=spf1/)
    screen.getByText('ns1.halvex.example, ns2.halvex.example')
    await router.push('/dns/502')
    await screen.findByRole('heading', { name: 'sample-shop.example' })
    expect(screen.queryByText(/v=spf1/)).toBeNull()
  })

  it('edits the selected record, and shows a refusal in its form', async () => {
    // The form of a CNAME record has no input for the weight.
    changeAnswer('/dns/501', answer =>
      Array.isArray(answer) ? answer.map((record: object) => ({ ...record, weight: '7' })) : answer,
    )
    await openScreen('/dns/501')
    await press('Edit Record: CNAME shop.sample.example')
    await fill('Hostname', 'www')
    await press('Save')
    await screen.findByText("www.sample.example can't have a CNAME beside other records.")
    await fill('Hostname', 'store')
    await press('Save')
    await screen.findByText('store.sample.example')
    expect(sent('POST /dns/501/501006').at(-1)).toMatchObject({
      type: 'CNAME',
      name: 'store.sample.example',
      content: 'www.sample.example',
      weight: '7',
    })
  })

  it('starts the next edit of a record with the saved values', async () => {
    await openScreen('/dns/501')
    await press('Edit Record: MX sample.example')
    await fill('Distance', '30')
    vi.useFakeTimers({ shouldAdvanceTime: true })
    tellProvider('slow', '/dns/501')
    await press('Save')
    await vi.advanceTimersByTimeAsync(4000)
    // The record is saved, but the zone is still reloading.
    expect(screen.queryByRole('button', { name: 'Edit Record: MX sample.example' })).toBeNull()
    await vi.advanceTimersByTimeAsync(4000)
    vi.useRealTimers()
    await press('Edit Record: MX sample.example')
    expect(screen.getByLabelText('Distance')).toHaveProperty('value', '30')
  })

  it('deletes a record without leaving the page, and shows a refused deletion', async () => {
    const router = await openScreen('/dns/501')
    await press('Delete Record: SOA sample.example')
    await press('Yes, delete it.')
    await dialog("Got error A domain can't be without its SOA record.")
    await press('OK')
    await press('Delete Record: TXT sample.example')
    await press('Yes, delete it.')
    await dialog('The record has been deleted.')
    await press('OK')
    await waitFor(() => expect(screen.queryByText(/v=spf1/)).toBeNull())
    expect(deletions()).toEqual(['/dns/501/501000', '/dns/501/501008'])
    expect(router.currentRoute.value.path).toBe('/dns/501')
  })

  it('reports an unknown outcome, not a refusal, if saving a record ends in a server error', async () => {
    await openScreen('/dns/502')
    await press('Add Record')
    await fill('Hostname', 'www')
    await fill('Address', '203.0.113.14')
    tellProvider('fail', '/dns/502')
    await press('Save')
    await screen.findByText(/can't tell whether this went through/)
    expect(screen.getByLabelText('Hostname')).toHaveProperty('value', 'www')
  })
})
