import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it } from 'vitest'
import { floatingIpsOf } from '#fake-provider/records/floatingIps'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { provider, requests, sent, tellProvider } from '#tests/provider'

const follow = async (name: string | RegExp) => userEvent.click(await screen.findByRole('link', { name }))
const dialog = async (text: string | RegExp) => within(await screen.findByRole('dialog')).findByText(text)

describe('list of floating IPs', () => {
  it('shows an error when it fails to load, and links to each service', async () => {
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

describe('floating IP', () => {
  it('shows nothing of the previous service while another one loads', async () => {
    const router = await openScreen('/floating_ips/12031')
    await screen.findByText('Connection Information')
    tellProvider('silent', '/floating_ips/12036')
    await router.push('/floating_ips/12036/cancel')
    await screen.findByText(/^Loading/)
    expect(screen.queryByText(/203\.0\.113\.77/)).toBeNull()
    expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull()
  })

  it('changes the target IP address, and keeps a refused one in the form', async () => {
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

  it('is canceled, with the reason, only after the customer has confirmed it twice', async () => {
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

  it('asks before it resends the welcome e-mail, and sends the panel no sessionid header', async () => {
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

describe('order', () => {
  it('leads to the cart with its invoice', async () => {
    const router = await openScreen('/floating_ips/order')
    await press('Continue')
    await userEvent.click(await screen.findByRole('checkbox'))
    await press('Place Order')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('POST /floating_ips/order')).toEqual([{ serviceType: 901, coupon: '' }])
  })

  it('stays on the form and shows the reason when it is refused', async () => {
    await openScreen('/floating_ips/order')
    await userEvent.type(await screen.findByLabelText('Coupon Code'), 'NONSENSE')
    await press('Continue')
    await dialog('Got error There is no coupon NONSENSE.')
    expect(screen.queryByRole('button', { name: 'Place Order' })).toBeNull()
  })

  it('is reported as uncertain, not as failed, after a server error', async () => {
    await openScreen('/floating_ips/order')
    await press('Continue')
    await userEvent.click(await screen.findByRole('checkbox'))
    tellProvider('fail', '/order')
    await press('Place Order')
    await dialog(/look at your cart and your list of services before you try again/)
  })
})
