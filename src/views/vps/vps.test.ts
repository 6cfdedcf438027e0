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

describe('power action', () => {
  it('runs immediately when its link is clicked, and updates the power status', async () => {
    await openScreen('/vps/12')
    await screen.findByText('running')
    await follow('Stop')
    await dialog('stopping')
    await press('OK')
    await follow('View VPS 12')
    await screen.findByText('stopped')
    expect(asked('/vps/12/stop')).toBe(1)
  })

  it('asks for confirmation when its URL is opened directly', async () => {
    const router = await openScreen('/vps/12/stop')
    await dialog(/web1.sample.example/)
    expect(asked('/vps/12/stop')).toBe(0)
    await press('Cancel')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/vps/12'))
    expect(asked('/vps/12/stop')).toBe(0)
  })

  it('reports an unknown outcome instead of a failure after a server error', async () => {
    await openScreen('/vps/12')
    await screen.findByText('running')
    tellProvider('fail', '/restart')
    await follow('Restart')
    await dialog(/look at the service before you try again/)
  })

  it('sends no request for an action that the server does not offer', async () => {
    await openScreen('/vps/12/destroy')
    await screen.findByRole('heading', { name: 'VPS 12: Destroy' })
    await screen.findByText('KVM Linux')
    expect(asked('/vps/12/destroy')).toBe(0)
  })
})

it('shows the memory and the CPU usage of a server, even if the usage is sent as a JSON string', async () => {
  const load = { labels: ['1:00'], value: [35] }
  changeAnswer('/vps/15', answer =>
    'slice_ram' in answer ? { ...answer, slice_ram: 4 } : { ...answer, cpu_graph_data: JSON.stringify(load) },
  )
  await openScreen('/vps/15')
  await screen.findByText('16 GB')
  screen.getByText('49.00 GB')
  await screen.findByText('CPU Usage')
})

it('orders a control panel as a licence if the operating system supports it', async () => {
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

describe('upgrade', () => {
  it('opens the cart with the invoice', async () => {
    // The currency of the account may have changed since the server was billed.
    changeAnswer('/vps/12', given => ({ ...given, custCurrencySymbol: '€' }))
    const router = await openScreen('/vps/12/buy_hd_space')
    await fireEvent.update(await screen.findByRole('slider'), '30')
    expect(screen.getByLabelText('Cost Per Month ($)')).toHaveProperty('value', '3.00')
    await press('Confirm Order')
    await dialog('30 GB of disk space has been ordered.')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('POST /vps/12/buy_hd_space')).toEqual([{ amount: 30 }])
  })

  it('is ordered only once if the cart fails to load and the customer tries again', async () => {
    const router = await openScreen('/vps/12/buy_ip')
    const stop = router.beforeResolve(() => Promise.reject(new Error('The page is gone')))
    await press('Place Order')
    await dialog(/the address is yours as soon as it is paid/)
    await press('OK')
    stop()
    await press('Place Order')
    expect(sent('POST /vps/12/buy_ip')).toHaveLength(1)
  })

  it('asks the customer to check the cart if the response is lost', async () => {
    await openScreen('/vps/12/buy_ip')
    await screen.findByRole('button', { name: 'Place Order' })
    tellProvider('lost', '/buy_ip')
    await press('Place Order')
    await screen.findByText(/look at your cart/)
  })

  it('stays on the page and updates the figures if there is nothing to pay now', async () => {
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

  it('reports a refusal that has no message', async () => {
    changeAnswer('/buy_ip', answer => ('invoice' in answer ? { success: 0 } : answer))
    await openScreen('/vps/12/buy_ip')
    await press('Place Order')
    await dialog(/The provider did not accept this order/)
  })

  it('cannot be bought without a price, but existing IP addresses can be canceled', async () => {
    changeAnswer('/buy_ip', answer => ({ ...answer, ipCost: null }))
    await openScreen('/vps/12/buy_ip')
    await screen.findByRole('link', { name: 'Cancel this IP' })
    screen.getByText('Cost is missing')
    expect(screen.queryByRole('button', { name: 'Place Order' })).toBeNull()
  })

  it('offers no further IP address if the server has the maximum', async () => {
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
    // With yearly billing, the fees are for twelve months.
    [3, { frequency: 12, immediateCost: '4.50', additionalFees: '120.00', updatedVpsCost: '140.00' }],
  ])('calculates the resources and costs of %i slices', (slices, result) => {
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

describe('order', () => {
  const total = async (text: string) =>
    waitFor(() => expect(screen.getByRole('status').textContent).toBe(text))
  const choose = async (name: string | RegExp) => userEvent.click(await screen.findByRole('radio', { name }))

  it('updates the price with every choice, is placed once, and appears in the search', async () => {
    const router = await openScreen('/vps/order')
    await screen.findByText('Order Summary')
    screen.getByRole('row', { name: 'Equinix NY4 Yes No Yes No' })
    await total('$10.00')
    await press('Windows VPS')
    await total('$24.00')
    expect(screen.getByLabelText('OS Version')).toHaveProperty('value', '2022')
    await choose(/^12 Month/)
    await total('$259.20')
    const coupon = screen.getByLabelText('Coupon Code')
    // The customer pauses after the space. The coupon's image appears, which updates the field.
    await userEvent.type(coupon, 'HALF ')
    await waitFor(() => expect(document.querySelector('#couponimg')).not.toBeNull())
    await userEvent.type(coupon, '#2 ')
    await total('$129.60')

    await press('Continue')
    await dialog(/Please enter a full host name. The root password is too short./)
    await press('OK')
    await userEvent.type(screen.getByLabelText('Hostname'), 'New.Sample.example')
    await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
    await press('Continue')
    await userEvent.click(await screen.findByRole('checkbox'))
    // The response to the order arrives before the cart has loaded.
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

  it('uses the chosen location if the provider sends numbers as strings', async () => {
    tellProvider('texts', '/vps/order')
    const router = await openScreen('/vps/order')
    await choose('Los Angeles, California')
    await typeAccess()
    await confirmAndPlace()
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('PUT /vps/order')).toMatchObject([{ location: 2, slices: 1 }])
  })

  it('is placed as the provider confirmed it, even with values that the form does not know', async () => {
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

  it('keeps the values of the form if the provider confirms with nothing but a message', async () => {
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

  it('shows the price of the confirmed values if the provider sends none', async () => {
    changeAnswer('/vps/order', answer => ('continue' in answer ? { slices: 3, period: 12 } : answer))
    await openScreen('/vps/order')
    await typeAccess()
    await press('Continue')
    await screen.findByRole('row', { name: 'Total $324.00' })
    screen.getByText(/renew after 12 Month\(s\) at \$324.00/)
  })

  it('returns to the form if the currency changes before the customer has confirmed', async () => {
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

  it('keeps the choices of the customer if a refusal contains empty values', async () => {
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

  it('shows no discount if the provider does not send the original cost', async () => {
    changeAnswer('/vps/order', answer => ({ ...answer, original_cost: null }))
    await openScreen('/vps/order')
    await typeAccess()
    await userEvent.type(screen.getByLabelText('Coupon Code'), 'HALF #2')
    await press('Continue')
    await screen.findByRole('row', { name: 'Coupon Used HALF #2' })
    expect(screen.queryByText('Coupon Discount')).toBeNull()
  })

  it('disables the form during the validation, so that no change is lost', async () => {
    await openScreen('/vps/order')
    await typeAccess()
    tellProvider('silent', '/vps/order')
    await press('Continue')
    await userEvent.type(screen.getByLabelText('Root Password'), 'x')
    expect(screen.getByLabelText('Root Password')).toHaveProperty('value', 'Halvex#2026')
  })

  it('cannot be submitted with an option that has no price, and keeps that option selected', async () => {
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
  ])('cannot be submitted for a platform without %s', async (_, lacking, text) => {
    changeAnswer('/vps/order', answer => ({ ...answer, ...lacking }))
    await openScreen('/vps/order')
    await choose('HyperV')
    await screen.findByText(`${text} is missing`)
    expect(screen.getByRole('button', { name: 'Continue' })).toHaveProperty('disabled', true)
  })

  it('keeps the form if the provider refuses the order', async () => {
    await openScreen('/vps/order')
    await userEvent.type(await screen.findByLabelText('Hostname'), 'new.sample.example')
    await userEvent.type(screen.getByLabelText('Root Password'), 'Halvex#2026')
    tellProvider('refuse', '/vps/order')
    await press('Continue')
    await dialog('Got error This is not possible now.')
    expect(screen.getByLabelText('Hostname')).toHaveProperty('value', 'new.sample.example')
  })

  it('confirms the total from the form, including the control panel, and the renewal price', async () => {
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

  it('includes the price of the control panel if the provider returns another name for it', async () => {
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

  it('selects the last operating system of a platform if it lacks the chosen one', () => {
    const templates = { kvm: { 10: { a: 'A' }, debian: { 11: '', 12: '' } }, empty: {} }
    const order = { ...newOrder(), osDistro: 'windows', osVersion: '2022' }
    expect(chooseOs(templates, order)).toEqual({ osDistro: 'debian', osVersion: '12' })
    expect(chooseOs(templates, { ...order, vpsPlatform: 'empty' })).toBeUndefined()
  })

  it('selects a location that offers the chosen kind of server', () => {
    const order = { ...newOrder(), location: 3 }
    expect(fitOrder(vpsOffer, order)?.location).toBe(3)
    expect(fitOrder(vpsOffer, { ...order, vpsPlatform: 'hyperv' })?.location).toBe(1)
    expect(fitOrder(vpsOffer, { ...order, vpsPlatform: 'kvmstorage', location: 2 })?.location).toBe(1)
  })
})
