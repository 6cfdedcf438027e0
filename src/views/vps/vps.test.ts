import userEvent from '@testing-library/user-event'
import { fireEvent, screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { extraIpsOf } from '#fake-provider/records/vps'
import { vpsOffer } from '#fake-provider/records/vpsOffer'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { readAs } from '@/core/api/readAs'
import { openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, requests, sent, tellProvider } from '#tests/provider'
import { chooseOs, fitOrder } from './fitOrder'
import { sliceChange, sliceFigures } from './sliceFigures'
import { newOrder } from './vpsOffer'

const follow = async (name: string | RegExp) => userEvent.click(await screen.findByRole('link', { name }))
const dialog = async (text: string | RegExp) => within(await screen.findByRole('dialog')).findByText(text)
const asked = (address: string) => requests.filter(request => request.address === address).length

describe('a power action', () => {
  it('runs at once when its button is pressed, and shows in the state', async () => {
    await openScreen('/vps/12')
    await screen.findByText('running')
    await follow('Stop')
    await dialog('stopping')
    await press('OK')
    await follow('View VPS 12')
    await screen.findByText('stopped')
    expect(asked('/vps/12/stop')).toBe(1)
  })

  it('asks first when it is reached in any other way', async () => {
    const router = await openScreen('/vps/12/stop')
    await dialog(/web1.sample.example/)
    expect(asked('/vps/12/stop')).toBe(0)
    await press('Cancel')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/vps/12'))
    expect(asked('/vps/12/stop')).toBe(0)
  })

  it('is not called failed when no answer came', async () => {
    await openScreen('/vps/12')
    await screen.findByText('running')
    tellProvider('fail', '/restart')
    await follow('Restart')
    await dialog(/look at the service before you try again/)
  })

  it('sends nothing that the server does not offer', async () => {
    await openScreen('/vps/12/destroy')
    await screen.findByRole('heading', { name: 'VPS 12: Destroy' })
    await screen.findByText('KVM Linux')
    expect(asked('/vps/12/destroy')).toBe(0)
  })
})

it('a server shows the memory of its slices, and its load, though that may come as a text', async () => {
  const load = { labels: ['1:00'], value: [35] }
  changeAnswer('/vps/15', answer =>
    'slice_ram' in answer ? { ...answer, slice_ram: 4 } : { ...answer, cpu_graph_data: JSON.stringify(load) },
  )
  await openScreen('/vps/15')
  await screen.findByText('16 GB')
  screen.getByText('49.00 GB')
  await screen.findByText('CPU Usage')
})

it('a control panel is ordered as a licence for the server, if its system can run it', async () => {
  const router = await openScreen('/vps/12')
  const [cPanel, directAdmin] = await screen.findAllByRole('button', { name: 'Order' })
  await userEvent.click(cPanel!)
  await screen.findByText(/cPanel is not supported by your operating system/)
  await userEvent.click(directAdmin!)
  const question = within(await screen.findByRole('dialog'))
  await userEvent.click(question.getByRole('button', { name: 'Continue' }))
  await waitFor(() =>
    expect(router.currentRoute.value.fullPath).toBe('/licenses/order/directadmin?ip=203.0.113.12'),
  )
})

describe('an upgrade', () => {
  it('leads to the cart with its invoice', async () => {
    // The account may have another currency by now than the server's bill.
    changeAnswer('/vps/12', given => ({ ...given, custCurrencySymbol: '€' }))
    const router = await openScreen('/vps/12/buy_hd_space')
    await fireEvent.update(await screen.findByRole('slider'), '30')
    expect(screen.getByLabelText('Cost Per Month ($)')).toHaveProperty('value', '3.00')
    await press('Confirm Order')
    await dialog('30 GB of disk space has been ordered.')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('POST /vps/12/buy_hd_space')).toEqual([{ amount: 30 }])
  })

  it('is billed once when the cart can not be opened, or not yet', async () => {
    const router = await openScreen('/vps/12/buy_ip')
    const stop = router.beforeResolve(() => Promise.reject(new Error('The page is gone')))
    await press('Place Order')
    await dialog(/the address is yours as soon as it is paid/)
    await press('OK')
    stop()
    await press('Place Order')
    expect(sent('POST /vps/12/buy_ip')).toHaveLength(1)
  })

  it('without an answer sends the customer to his cart, before he buys once more', async () => {
    await openScreen('/vps/12/buy_ip')
    await screen.findByRole('button', { name: 'Place Order' })
    tellProvider('lost', '/buy_ip')
    await press('Place Order')
    await screen.findByText(/look at your cart/)
  })

  it('that costs nothing now stays, with figures that have followed', async () => {
    const router = await openScreen('/vps/12/slices')
    await fireEvent.update(await screen.findByLabelText('Slices (Count)'), '1')
    expect(screen.getByLabelText(/^Additional Fees/)).toHaveProperty('value', '-10.00')
    await userEvent.click(screen.getByRole('checkbox'))
    await press('Confirm')
    await dialog('Your server now has 1 slices.')
    await waitFor(() => expect(screen.getByLabelText(/^Additional Fees/)).toHaveProperty('value', '0.00'))
    expect(screen.getByLabelText(/^Updated VPS Cost/)).toHaveProperty('value', '10.00')
    expect(router.currentRoute.value.path).toBe('/vps/12/slices')
  })

  it('that is refused without a word is called refused', async () => {
    changeAnswer('/buy_ip', answer => ('invoice' in answer ? { success: 0 } : answer))
    await openScreen('/vps/12/buy_ip')
    await press('Place Order')
    await dialog(/The provider did not accept this order/)
  })

  it('without a price can not be bought, and the addresses that are there can be canceled', async () => {
    changeAnswer('/buy_ip', answer => ({ ...answer, ipCost: null }))
    await openScreen('/vps/12/buy_ip')
    await screen.findByRole('link', { name: 'Cancel this IP' })
    screen.getByText('Cost is missing')
    expect(screen.queryByRole('button', { name: 'Place Order' })).toBeNull()
  })

  it('offers no more addresses than the server can hold', async () => {
    const session = signInAs('kim')
    extraIpsOf(session).set(12, ['203.0.113.200', '', '203.0.113.202', '203.0.113.203'])
    await openScreen('/vps/12/buy_ip', { as: null })
    await screen.findByRole('cell', { name: '-' })
    expect(screen.queryByRole('button', { name: 'Place Order' })).toBeNull()
  })

  it.each<[slices: number, result: { frequency?: number } & Record<string, unknown>]>([
    [1, { cores: 1, memory: '2 GB', disk: '40 GB', immediateCost: '0.00', additionalFees: '-10.00' }],
    [5, { cores: 3, memory: '10 GB', disk: '200 GB', immediateCost: '13.50', updatedVpsCost: '50.00' }],
    [16, { cores: 8 }],
    // A bill for a year changes by twelve months.
    [3, { frequency: 12, immediateCost: '4.50', additionalFees: '120.00', updatedVpsCost: '140.00' }],
  ])('to %i slices holds and costs what it should', (slices, result) => {
    const { frequency = 1, ...expected } = result
    const figures = {
      frequency,
      max_slices: 32,
      min_slices: 1,
      prorated_slice_cost: '4.5',
      slice_cost: 10,
      slice_hd: 40,
      slice_ram: 2,
      vps_cost: '20.00',
      vps_slices: 2,
    }
    expect(sliceChange(readAs(sliceFigures, figures), slices)).toMatchObject(expected)
  })
})

describe('an order', () => {
  const total = async (text: string) =>
    waitFor(() => expect(screen.getByRole('status').textContent).toBe(text))
  const choose = async (name: string | RegExp) => userEvent.click(await screen.findByRole('radio', { name }))

  it('follows every choice with its price, is placed once, and is found by the search', async () => {
    const router = await openScreen('/vps/order')
    await screen.findByText('Order Summary')
    screen.getByRole('row', { name: 'Equinix NY4 Yes No Yes No' })
    await total('$10.00')
    await press('Windows VPS')
    await total('$24.00')
    expect(screen.getByLabelText('OS Version')).toHaveProperty('value', '2022')
    await choose(/^12 Month/)
    await total('$259.20')
    await userEvent.type(screen.getByLabelText('Coupon Code'), 'HALF #2')
    await total('$129.60')

    await press('Continue')
    await dialog(/Please enter a full host name. The root password is too short./)
    await press('OK')
    await userEvent.type(screen.getByLabelText('Hostname'), 'New.Sample.example')
    await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
    await press('Continue')
    await userEvent.click(await screen.findByRole('checkbox'))
    // The order is answered before the cart has been loaded.
    let arrive: (() => void) | undefined
    const stop = router.beforeResolve(() => new Promise<void>(resolve => (arrive = resolve)))
    await userEvent.dblClick(screen.getByRole('button', { name: 'Place Order' }))
    await waitFor(() => expect(arrive).toBeDefined())
    await press('Place Order')
    stop()
    arrive?.()
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('POST /vps/order')).toHaveLength(1)
    const chosen = {
      serviceType: 54,
      vpsPlatform: 'hyperv',
      osDistro: 'windows',
      osVersion: '2022',
      location: 1,
    }
    const terms = { slices: 2, period: 12, coupon: 'HALF #2', curControl: '', curSsd: 0 }
    const access = { hostname: 'new.sample.example', rootpass: 'Halvex#2026' }
    expect(sent('POST /vps/order')[0]).toEqual({ ...chosen, ...terms, ...access })
    const written = JSON.stringify([vi.mocked(console.info).mock.calls, vi.mocked(console.warn).mock.calls])
    expect(written).not.toContain('Halvex#2026')

    await userEvent.type(screen.getByRole('combobox', { name: 'Search' }), 'new.sample')
    await within(screen.getByRole('search')).findByRole('option', { name: /new.sample.example/ })
  })

  const typeAccess = async () => {
    await userEvent.type(await screen.findByLabelText('Hostname'), 'new.sample.example')
    await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
  }
  const confirmAndPlace = async () => {
    await press('Continue')
    await userEvent.click(await screen.findByRole('checkbox'))
    await press('Place Order')
  }

  it('goes to the chosen location, though the provider writes numbers as texts', async () => {
    tellProvider('texts', '/vps/order')
    const router = await openScreen('/vps/order')
    await choose('Los Angeles, California')
    await typeAccess()
    await confirmAndPlace()
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('PUT /vps/order')).toMatchObject([{ location: 2, slices: 1 }])
  })

  it('is placed as the provider has confirmed it, though the form knows no such thing', async () => {
    const withheld = { rootpass: '********', coupon: 0, coupon_code: null }
    const confirmed = { service_type: 99, location: '5', controlpanel: 0, ...withheld }
    changeAnswer('/vps/order', answer => ('continue' in answer ? { ...answer, ...confirmed } : answer))
    await openScreen('/vps/order')
    await typeAccess()
    await press('Continue')
    await screen.findByRole('row', { name: 'VPS Location 5' })
    expect(screen.queryByText(/^Coupon/)).toBeNull()
    await press('Edit details')
    expect(await screen.findByRole('radio', { name: 'None' })).toHaveProperty('checked', true)
    await press('Continue')
    await screen.findByRole('row', { name: 'VPS Location 5' })
    await userEvent.click(screen.getByRole('checkbox'))
    await press('Place Order')
    await waitFor(() =>
      expect(sent('POST /vps/order')).toMatchObject([
        { serviceType: 99, location: '5', curControl: 0, coupon: '', rootpass: 'Halvex#2026' },
      ]),
    )
  })

  it('keeps what the form has shown where the provider confirms it in words alone', async () => {
    changeAnswer('/vps/order', answer => ('continue' in answer ? { text: 'Validated' } : answer))
    await openScreen('/vps/order')
    await typeAccess()
    await press('Continue')
    await screen.findByRole('row', { name: 'Total $10.00' })
    screen.getByText(/renew after 1 Month\(s\) at \$10.00/)
    await userEvent.click(screen.getByRole('checkbox'))
    await press('Place Order')
    await waitFor(() => expect(sent('POST /vps/order')).toEqual(sent('PUT /vps/order')))
  })

  it('is priced as it was confirmed, also where the provider names no price', async () => {
    changeAnswer('/vps/order', answer => ('continue' in answer ? { slices: 3, period: 12 } : answer))
    await openScreen('/vps/order')
    await typeAccess()
    await press('Continue')
    await screen.findByRole('row', { name: 'Total $324.00' })
    screen.getByText(/renew after 12 Month\(s\) at \$324.00/)
  })

  it('whose price changes while it is confirmed is confirmed anew, in the currency that it then has', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true })
    const router = await openScreen('/home')
    tellProvider('slow', '/account')
    void apiClient.post(apiAddress('account', 'currency'), { currency: 'EUR' }).catch(() => undefined)
    tellProvider('normal')
    await router.push('/vps/order')
    await typeAccess()
    await press('Continue')
    await screen.findByRole('row', { name: 'Total $10.00' })
    changeAnswer('/vps/order', given => ({ ...given, currencySymbol: 'CHF ' }))
    await vi.advanceTimersByTimeAsync(4000)
    vi.useRealTimers()
    expect(await screen.findByLabelText('Hostname')).toHaveProperty('value', 'new.sample.example')
    await total('CHF 10.00')
  })

  it('that is refused keeps what was chosen, though the refusal leaves it empty', async () => {
    const empty = {
      platform: '',
      os: '',
      version: '',
      slices: 0,
      period: '0',
      controlpanel: 0,
      coupon_code: '',
    }
    changeAnswer('/vps/order', answer => ('continue' in answer ? { ...answer, ...empty, coupon: 0 } : answer))
    await openScreen('/vps/order')
    await press('DirectAdmin VPS')
    await choose(/^12 Month/)
    await userEvent.type(screen.getByLabelText('Coupon Code'), 'HALF #2')
    for (const times of [1, 2]) {
      await press('Continue')
      await dialog(/Please enter a full host name/)
      await press('OK')
      expect(sent('PUT /vps/order')).toHaveLength(times)
    }
    const [first, second] = sent('PUT /vps/order')
    expect(second).toEqual(first)
  })

  it('names no discount that the provider has not told', async () => {
    changeAnswer('/vps/order', answer => ({ ...answer, original_cost: null }))
    await openScreen('/vps/order')
    await typeAccess()
    await userEvent.type(screen.getByLabelText('Coupon Code'), 'HALF #2')
    await press('Continue')
    await screen.findByRole('row', { name: 'Coupon Used HALF #2' })
    expect(screen.queryByText('Coupon Discount')).toBeNull()
  })

  it('is closed while the provider looks at it, so that no change is lost', async () => {
    await openScreen('/vps/order')
    await typeAccess()
    tellProvider('silent', '/vps/order')
    await press('Continue')
    await userEvent.type(screen.getByLabelText('Root Password'), 'x')
    expect(screen.getByLabelText('Root Password')).toHaveProperty('value', 'Halvex#2026')
  })

  it('takes no part that has no price, and chooses nothing else in its place', async () => {
    changeAnswer('/vps/order', answer => ({
      ...answer,
      controlPanels: [{ id: 'cp', name: 'cPanel', cost: null }],
      prices: { ...vpsOffer.prices, hyperv: null },
    }))
    await openScreen('/vps/order')
    expect(await screen.findByRole('button', { name: 'DirectAdmin VPS' })).toHaveProperty('disabled', true)
    for (const [preset, name] of [
      ['cPanel VPS', 'cPanel'],
      ['Windows VPS', 'HyperV'],
    ]) {
      await press(preset!)
      await screen.findByText(`There is no price for ${name} at present`, { exact: false })
      expect(screen.getByRole('button', { name: 'Continue' })).toHaveProperty('disabled', true)
    }
    await press('Linux VPS')
    await total('$20.00')
    expect(screen.getByRole('button', { name: 'Continue' })).toHaveProperty('disabled', false)
  })

  it.each<[lacks: string, offer: object, text: string]>([
    ['an operating system', { templates: { kvm: { debian: { 12: '' } }, hyperv: {} } }, 'OS Version'],
    ['a location', { locations: [{ id: 1, name: 'Here', available: { windowsOnlyHyperV: 0 } }] }, 'Location'],
  ])('of a platform without %s can not be sent', async (_, lacking, text) => {
    changeAnswer('/vps/order', answer => ({ ...answer, ...lacking }))
    await openScreen('/vps/order')
    await choose('HyperV')
    await screen.findByText(`${text} is missing`)
    expect(screen.getByRole('button', { name: 'Continue' })).toHaveProperty('disabled', true)
  })

  it('that is refused is not confirmed, and what was typed stays', async () => {
    await openScreen('/vps/order')
    await userEvent.type(await screen.findByLabelText('Hostname'), 'new.sample.example')
    await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
    tellProvider('refuse', '/vps/order')
    await press('Continue')
    await dialog('Got error This is not possible now.')
    expect(screen.getByLabelText('Hostname')).toHaveProperty('value', 'new.sample.example')
  })

  it('confirms the total that the form showed, control panel and renewal included', async () => {
    await openScreen('/vps/order')
    await press('DirectAdmin VPS')
    await choose(/^6 Month/)
    await total('$168.00')
    await userEvent.type(screen.getByLabelText('Hostname'), 'panel.sample.example')
    await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
    await press('Continue')
    await screen.findByText(/renew after 6 Month\(s\) at \$168.00/)
    expect(screen.getByRole('row', { name: /^Total/ }).textContent).toContain('$168.00')
  })

  it('tells what the control panel costs, though the provider calls it otherwise', async () => {
    changeAnswer('/vps/order', answer =>
      'continue' in answer ? { ...answer, controlpanel: 'DirectAdmin 1.6' } : answer,
    )
    await openScreen('/vps/order')
    await press('DirectAdmin VPS')
    await typeAccess()
    await press('Continue')
    await screen.findByRole('row', { name: 'Total $29.00' })
    await userEvent.click(screen.getByRole('checkbox'))
    await press('Place Order')
    await waitFor(() => expect(sent('POST /vps/order')).toMatchObject([{ curControl: 'DirectAdmin 1.6' }]))
  })

  it('chooses the last system that a platform has in place of one that it lacks', () => {
    const templates = { kvm: { 10: { a: 'A' }, debian: { 11: '', 12: '' } }, empty: {} }
    const order = { ...newOrder(), osDistro: 'windows', osVersion: '2022' }
    expect(chooseOs(templates, order)).toEqual({ osDistro: 'debian', osVersion: '12' })
    expect(chooseOs(templates, { ...order, vpsPlatform: 'empty' })).toBeUndefined()
  })

  it('moves to a location that has the chosen kind of server', () => {
    const order = { ...newOrder(), location: 3 }
    expect(fitOrder(vpsOffer, order)?.location).toBe(3)
    expect(fitOrder(vpsOffer, { ...order, vpsPlatform: 'hyperv' })?.location).toBe(1)
    expect(fitOrder(vpsOffer, { ...order, vpsPlatform: 'kvmstorage', location: 2 })?.location).toBe(1)
  })
})
