import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it } from 'vitest'
import { floatingIpsOf } from '#fake-provider/records/floatingIps'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { provider, requests, sent, tellProvider } from '#tests/provider'

const follow = async (name: string | RegExp) => userEvent.click(await screen.findByRole('link', { name }))
const dialog = async (text: string | RegExp) => within(await screen.findByRole('dialog')).findByText(text)

describe('the list', () => {
  it('leads to a service, and tells a failure instead of showing nothing', async () => {
    tellProvider('fail', '/floating_ips')
    const router = await openScreen('/floating_ips')
    await screen.findByRole('alert')
    tellProvider('normal')
    await press('Try again')
    await follow('floating12031')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/floating_ips/12031'))
    await screen.findByRole('heading', { name: 'View Floating IP 203.0.113.77', level: 1 })
  })
})

describe('a service', () => {
  it('shows nothing of one service at the address of another that fails to load', async () => {
    const router = await openScreen('/floating_ips/12031')
    await screen.findByText('Connection Information')
    tellProvider('silent', '/floating_ips/12036')
    await router.push('/floating_ips/12036/cancel')
    await screen.findByText(/^Loading/)
    expect(screen.queryByText(/203\.0\.113\.77/)).toBeNull()
    expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull()
  })

  it('leads to another address, and keeps what was typed when that is refused', async () => {
    await openScreen('/floating_ips/12031/change_ip')
    const field = await screen.findByLabelText('New IP')
    expect(field).toHaveProperty('value', '203.0.113.12')
    await userEvent.clear(field)
    await userEvent.type(field, 'nowhere')
    await press('Submit')
    await dialog('Got error This is not an IP address.')
    await press('OK')
    expect(field).toHaveProperty('value', 'nowhere')

    await userEvent.clear(field)
    await userEvent.type(field, '198.51.100.9')
    await press('Submit')
    await dialog(/^Success, the floating IP now leads to/)
  })

  it('is canceled only when the choice and the question are both confirmed, with the reason', async () => {
    await openScreen('/floating_ips/12031/cancel')
    expect(await screen.findByRole('button', { name: 'Continue' })).toHaveProperty('disabled', true)
    await userEvent.selectOptions(screen.getByLabelText(/^Are you sure/), 'Yes, cancel the Floating IP order')
    await userEvent.type(screen.getByRole('textbox', { name: /Reason/ }), 'Moved & done')
    const session = [...provider.sessions.values()][0]!
    const status = () => floatingIpsOf(session)[0]?.floating_ip_status
    await press('Continue')
    await press('No')
    expect(status()).toBe('active')
    await press('Continue')
    await press('Yes, cancel it')
    await dialog('Your service has been canceled.')
    expect(status()).toBe('canceled')
    expect(requests.map(({ address }) => address)).toContain(
      '/floating_ips/12031/cancel?comment=Moved%20%26%20done',
    )
  })

  it('asks before it sends the welcome e-mail again, outside the API', async () => {
    tellProvider('refuse', '/welcome_email')
    const router = await openScreen('/floating_ips/12031/welcome_email')
    await press('Yes')
    await dialog(/This is not possible now/)
    await press('OK')
    tellProvider('normal')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/floating_ips/12031'))
    await router.push('/floating_ips/12031/welcome_email')
    await press('Yes')
    await dialog('Email Sent')
    await press('Yes')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/floating_ips/12031'))
    const request = requests.find(({ address }) => address === '/floating_ips/12031/welcome_email')
    expect(request?.headers.get('sessionid')).toBeNull()
  })
})

describe('an order', () => {
  it('ends in the cart with its invoice', async () => {
    const router = await openScreen('/floating_ips/order')
    await press('Continue')
    await userEvent.click(await screen.findByRole('checkbox'))
    await press('Place Order')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('POST /floating_ips/order')).toEqual([{ serviceType: 901, coupon: '' }])
  })

  it('stays on the form when it is refused, and says why', async () => {
    await openScreen('/floating_ips/order')
    await userEvent.type(await screen.findByLabelText('Coupon Code'), 'NONSENSE')
    await press('Continue')
    await dialog('Got error There is no coupon NONSENSE.')
    expect(screen.queryByRole('button', { name: 'Place Order' })).toBeNull()
  })

  it('is not called failed when no answer came', async () => {
    await openScreen('/floating_ips/order')
    await press('Continue')
    await userEvent.click(await screen.findByRole('checkbox'))
    tellProvider('fail', '/order')
    await press('Place Order')
    await dialog(/look at your cart and your list of services before you try again/)
  })
})
