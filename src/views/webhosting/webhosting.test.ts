import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, requests, sent, tellProvider } from '#tests/provider'

const dialog = async (text: string | RegExp) => within(await screen.findByRole('dialog')).findByText(text)

it('orders a site with a special offer, and stays on the form when the provider refuses the domain', async () => {
  const router = await openScreen('/websites/order')
  const domain = await screen.findByLabelText('Domain')
  await userEvent.type(domain, 'nowhere')
  await userEvent.click(screen.getByRole('radio', { name: '12 Month(s)' }))
  await screen.findAllByText('$72.00')
  await userEvent.click(screen.getByRole('radio', { name: /First three months/ }))
  await press('Continue')
  await dialog('Got error Please enter a full domain name.')
  await press('OK')

  await userEvent.type(domain, '.example')
  await press('Continue')
  await userEvent.click(await screen.findByRole('checkbox'))
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
  expect(sent('POST /websites/order')).toEqual([
    {
      packageId: 11363,
      period: 3,
      serviceOfferId: 5,
      coupon: '',
      hostname: 'nowhere.example',
      registerDomain: false,
    },
  ])
})

it('orders the chosen package if the provider sends numbers as strings, and bills the domain separately', async () => {
  tellProvider('texts', '/websites/order')
  const router = await openScreen('/websites/order')
  await userEvent.type(await screen.findByLabelText('Domain'), 'nowhere.example')
  await userEvent.click(screen.getByRole('radio', { name: /50 GB/ }))
  await userEvent.click(screen.getByRole('radio', { name: /First three months/ }))
  await userEvent.click(screen.getByLabelText('Register this domain for me'))
  await waitFor(() => expect(screen.getByRole('status').textContent).toBe('$1.00'))
  await press('Continue')
  await screen.findByText('The domain has an invoice of its own.')
  screen.getByText(/renew after 3 Month\(s\) at \$12\.00 \/ 1 Month\(s\)/)
  await userEvent.click(await screen.findByRole('checkbox'))
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+,\d+$/))
  expect(sent('POST /websites/order')).toMatchObject([
    { packageId: 11364, period: 3, serviceOfferId: 5, registerDomain: true },
  ])
})

it.each([
  { answer: { text: 'Validated' } },
  { answer: { success: true, text: 'Validated' } },
  { answer: { continue: 1, coupon: 0, hostname: 'another.example', packageId: 1 } },
  { answer: [] },
  { answer: 'ok' },
  { answer: null },
])('orders the input unchanged when the validation returns $answer', async ({ answer }) => {
  changeAnswer('/websites/order', given => ('continue' in given ? answer : given))
  const router = await openScreen('/websites/order')
  await userEvent.type(await screen.findByLabelText('Domain'), 'nowhere.example')
  await userEvent.type(screen.getByLabelText('Coupon Code'), 'TENOFF')
  await press('Continue')
  await screen.findByRole('cell', { name: '$6.00' })
  await screen.findByText('This coupon applies. Your invoice will be less by it.')
  screen.getByText('−10%')
  await userEvent.click(await screen.findByRole('checkbox'))
  await press('Place Order')
  await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
  expect(sent('POST /websites/order')).toEqual(sent('PUT /websites/order'))
  expect(sent('POST /websites/order')).toMatchObject([{ hostname: 'nowhere.example', coupon: 'TENOFF' }])
})

it('keeps a package without a price selected, but does not let the customer order it', async () => {
  changeAnswer('/websites/order', ({ serviceTypes, ...given }) => {
    const [first, ...others] = serviceTypes as object[]
    return { ...given, serviceTypes: [{ ...first, services_cost: null }, ...others] }
  })
  await openScreen('/websites/order')
  const button = await screen.findByRole('button', { name: 'Continue' })
  expect(button).toHaveProperty('disabled', true)
  expect(screen.getByRole('status').textContent).toBe('Cost is missing')
  await userEvent.click(screen.getByRole('radio', { name: /50 GB/ }))
  expect(button).toHaveProperty('disabled', false)
})

it('keeps the input and opens no dialog when the prices reload in another currency', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const router = await openScreen('/home')
  tellProvider('slow', '/account')
  void apiClient.post(apiAddress('account', 'currency'), { currency: 'EUR' }).catch(() => undefined)
  tellProvider('normal')
  await router.push('/websites/order')
  await userEvent.click(await screen.findByRole('radio', { name: /50 GB/ }))
  const domain = screen.getByLabelText('Domain')
  await userEvent.type(domain, 'nowhere.example')
  changeAnswer('/websites/order', given => ({ ...given, currencySymbol: '€' }))
  tellProvider('slow', '/websites')
  await vi.advanceTimersByTimeAsync(4000)
  expect(requests.at(-1)?.address).toBe('/websites/order')
  expect(screen.queryByRole('dialog')).toBeNull()
  await vi.advanceTimersByTimeAsync(4000)
  vi.useRealTimers()
  await waitFor(() => expect(screen.getByRole('status').textContent).toBe('€12.00'))
  expect(domain).toHaveProperty('value', 'nowhere.example')
})

describe('a site', () => {
  it('gets another IP address only after the customer has confirmed its price', async () => {
    await openScreen('/websites/1008/buy_ip')
    await press('Place Order')
    await dialog(/Additional IP cost: \$2.00\/month/)
    await press('Cancel')
    expect(sent('POST /websites/1008/buy_ip')).toEqual([])
    await press('Place Order')
    await userEvent.click(
      within(await screen.findByRole('dialog')).getByRole('button', { name: 'Place Order' }),
    )
    await dialog('The address has been added to your site.')
    await press('OK')
    await screen.findByText('198.51.100.180')
    expect(sent('POST /websites/1008/buy_ip')).toEqual([{ action: 'buy_ip' }])
  })

  it('gets only one IP address if the customer leaves and reopens the page during the order', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true })
    const router = await openScreen('/websites/1008/buy_ip')
    await press('Place Order')
    tellProvider('slow', '/buy_ip')
    await userEvent.click(
      within(await screen.findByRole('dialog')).getByRole('button', { name: 'Place Order' }),
    )
    tellProvider('normal')
    await router.push('/websites')
    await router.push('/websites/1008/buy_ip')
    expect(await screen.findByRole('button', { name: 'Place Order' })).toHaveProperty('disabled', true)
    // With this entry the portal would report the interrupted order after a reload.
    expect(sessionStorage.getItem('order')).toBe('sent')
    await vi.advanceTimersByTimeAsync(4000)
    vi.useRealTimers()
    await dialog('The address has been added to your site.')
    await press('OK')
    await screen.findByText('198.51.100.180')
    await waitFor(() =>
      expect(screen.getByRole('button', { name: 'Place Order' })).toHaveProperty('disabled', false),
    )
  })

  it('lists its IP addresses even if another one has no price, and reports a refused order', async () => {
    const address = '/websites/1008/buy_ip'
    changeAnswer(address, () => ({
      ipsDetails: [{ ip: '198.51.100.9', cancel_link: 'https://panel.example/' }],
    }))
    const router = await openScreen(address)
    await screen.findByText('198.51.100.9')
    screen.getByRole('link', { name: 'Cancel this IP' })
    screen.getByText('Cost is missing')
    expect(screen.queryByRole('button', { name: 'Place Order' })).toBeNull()

    changeAnswer(address, ({ ipCost }) => (ipCost ? { ipCost } : { success: false }))
    await router.push('/websites/1008')
    await router.push(address)
    await press('Place Order')
    await userEvent.click(
      within(await screen.findByRole('dialog')).getByRole('button', { name: 'Place Order' }),
    )
    await dialog('Failed to order additional IP.')
  })

  it("saves a backup unchanged under the provider's file name, and rejects an empty or too large one", async () => {
    const saved = vi.fn<(blob: Blob) => string>(() => 'blob:backup')
    Object.assign(URL, { createObjectURL: saved, revokeObjectURL: () => undefined })
    const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => undefined)
    await openScreen('/websites/1008/backups')
    await press('Download sampleblog #2026-12-13.tar')
    await waitFor(() => expect(saved).toHaveBeenCalled())
    const [file] = saved.mock.calls[0]!
    // A tar archive of four blocks with 512 bytes each: the header, the page, and two empty blocks.
    expect([file.type, file.size]).toEqual(['application/x-tar', 2048])
    expect(click.mock.contexts[0]).toHaveProperty('download', 'sampleblog-#2026-12-13.tar')

    changeAnswer('?download=', ({ name }) => ({ name, file: '' }))
    await press('Download sampleblog #2026-12-13.tar')
    await screen.findByText(/^The provider could not answer this request/)
    expect(saved).toHaveBeenCalledTimes(1)

    // Chromium returns an empty text for a response of more than 512 MB.
    vi.spyOn(Response.prototype, 'text').mockResolvedValueOnce('')
    await press('Download sampleblog #2026-12-13.tar')
    await screen.findByText(/too large to be saved by your browser.*support@/)
  })

  it('sends the migration form to support, and clears its passwords afterwards', async () => {
    await openScreen('/websites/1008/migration')
    await userEvent.type(await screen.findByLabelText('Customer Portal URL'), 'old.example')
    const [password] = screen.getAllByLabelText('Password')
    await userEvent.type(password!, 'secret')
    tellProvider('lost', '/migration')
    await press('Submit')
    await dialog(/Please look at your tickets before you try again/)
    await press('OK')
    tellProvider('normal')
    await press('Submit')
    await dialog('Success, support has a ticket about your move.')
    expect(sent('POST /websites/1008/migration').at(-1)).toMatchObject({
      custPortal: 'old.example',
      password: 'secret',
      siteBusyMig: 'No',
    })
    expect(password).toHaveProperty('value', '')
  })
})
