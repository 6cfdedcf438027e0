import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, requests, sent, tellProvider } from '#tests/provider'

const follow = async (name: string | RegExp) => userEvent.click(await screen.findByRole('link', { name }))
/** Finds a text in the newest dialog. */
const dialog = async (text: string | RegExp) =>
  waitFor(() => within(screen.getAllByRole('dialog').at(-1)!).getByText(text))
const answer = async (name: string) =>
  userEvent.click(within(screen.getAllByRole('dialog').at(-1)!).getByRole('button', { name }))
const fill = async (label: string, text: string) => {
  const field = await screen.findByLabelText(label)
  await userEvent.clear(field)
  if (text) await userEvent.type(field, text)
}
const asked = (part: string) =>
  requests.map(({ method, address }) => `${method} ${address}`).filter(call => call.includes(part))

describe('a domain', () => {
  it('shows the errors in its contact data until they are corrected', async () => {
    await openScreen('/domains/10044')
    await screen.findByText('The phone number is missing.')
    await waitFor(() => expect(document.title).toContain('Domain kim-sample.example'))
    expect(screen.queryByText(/All good/)).toBeNull()
    await userEvent.click(screen.getAllByRole('link', { name: 'Edit Contact Information' })[0]!)
    await fill('Phone *', '+1.5550101')
    await press('Update')
    await dialog('Got error The email address is not complete.')
    await answer('OK')
    await fill('Email *', 'kim@sample.example')
    await press('Update')
    await dialog('Success The contact information has been saved.')
    expect(sent('POST /domains/10044/contact').at(-1)).toMatchObject({
      first_name: 'Kim',
      phone: '+1.5550101',
      email: 'kim@sample.example',
    })
    await answer('OK')
    await follow('Back')
    await screen.findByText(/All good/)
  })

  it('imports DS records from a zone file, lists missing fields, and removes all records', async () => {
    await openScreen('/domains/10040/dnssec')
    await press('Add New Record')
    await userEvent.type(await screen.findByLabelText('Import DS'), 'a.example. IN DS 2371 7 1 2BB183AF')
    await press('Import')
    await press('Add More')
    const digest = 'ab'.repeat(32)
    await userEvent.click(await screen.findByLabelText('Digest #2'))
    await userEvent.paste(`${digest.slice(0, 56)} ${digest.slice(56)}`)
    await press('Save')
    await screen.findByText('Algorithm #2 is required')
    expect(sent('POST /domains/10040/dnssec')).toEqual([])

    await userEvent.selectOptions(screen.getByLabelText('Algorithm #2'), '13')
    await userEvent.selectOptions(screen.getByLabelText('Digest Type #2'), '2')
    const middle = { initialSelectionStart: 9, initialSelectionEnd: 9 }
    await userEvent.type(screen.getByLabelText('Digest #2'), '0', middle)
    await press('Save')
    await dialog('The DNSSEC records were saved successfully.')
    expect(sent('POST /domains/10040/dnssec')).toEqual([
      { algorithm: ['7', '13'], digest_type: ['1', '2'], key_tag: [2371, ''], digest: ['2BB183AF', digest] },
    ])
    await answer('OK')
    await press('Remove All DNSSEC Records')
    await answer('Yes, remove them')
    await dialog('The DNSSEC records have been removed.')
    await screen.findByText('No DNSSEC Records Found')
    expect(asked('/dnssec').at(-1)).toBe('DELETE /domains/10040/dnssec')
  })

  it('changes its name servers, requires at least one, and warns that only four are kept', async () => {
    await openScreen('/domains/10045/nameservers')
    await screen.findByText(/A save keeps the first 4/)
    for (const number of [1, 2, 3, 4]) await fill(`Nameserver #${number}`, '')
    expect(screen.getByRole('button', { name: 'Update' })).toHaveProperty('disabled', true)
    await fill('Nameserver #1', 'ns1.sample.example ')
    await press('Update')
    await dialog('Got error A domain needs two nameservers or more.')
    await answer('OK')
    expect(screen.getByLabelText('Nameserver #1')).toHaveProperty('value', 'ns1.sample.example ')

    await press('Suggested Nameserver')
    await press('Update')
    await dialog('Success, the nameservers have been saved.')
    expect(sent('PUT /domains/10045/nameservers')).toEqual([
      { nameserver: ['ns1.sample.example', '', '', ''] },
      { nameserver: ['ns1.halvex.example', 'ns2.halvex.example', '', ''] },
    ])
  })

  it('keeps a name server that is typed while the domain reloads after a save', async () => {
    await openScreen('/domains/10040/nameservers')
    await fill('Nameserver #1', 'ns1.sample.example')
    vi.useFakeTimers({ shouldAdvanceTime: true })
    tellProvider('slow', '/domains/10040')
    await press('Update')
    await vi.advanceTimersByTimeAsync(3500)
    await answer('OK')
    await fill('Nameserver #3', 'ns3.sample.example')
    await vi.advanceTimersByTimeAsync(4000)
    vi.useRealTimers()
    expect(screen.getByLabelText('Nameserver #3')).toHaveProperty('value', 'ns3.sample.example')
  })

  it('registers and deletes its own name servers, and keeps unsaved input in the form above', async () => {
    await openScreen('/domains/10040/nameservers')
    await fill('Nameserver #3', 'ns3.halvex.example')
    await fill('Hostname', 'ns2.sample.example')
    await fill('IP Address', '203.0.113.13')
    await press('Save')
    await dialog('Success, the nameserver has been registered.')
    expect(sent('POST /domains/10040/nameservers')).toEqual([
      { name: 'ns2.sample.example', ipAddress: '203.0.113.13' },
    ])
    await answer('OK')
    await press('Delete ns2.sample.example')
    await dialog(/ns2\.sample\.example 203\.0\.113\.13/)
    await answer('Yes, delete it')
    await dialog('Success, the nameserver has been deleted.')
    expect(asked('DELETE')).toEqual([
      'DELETE /domains/10040/nameservers?name=ns2.sample.example&ip=203.0.113.13',
    ])
    await waitFor(() => expect(screen.queryByText('ns2.sample.example')).toBeNull())
    expect(screen.getByLabelText('Nameserver #3')).toHaveProperty('value', 'ns3.halvex.example')
  })

  it('shows the status of its transfer, or an error if that fails to load', async () => {
    tellProvider('fail', '/transfer')
    await openScreen('/domains/10046/transfer')
    await dialog('Failed to load transfer status.')
    await answer('OK')
    expect(screen.queryByText('This domain is not a transfer.')).toBeNull()
    tellProvider('normal')
    await press('Try again')
    await screen.findByText('pending_owner')
  })

  it.each([
    ['dnssec', [], 'No DNSSEC Records Found'],
    ['dnssec', { records: [{ keyTag: 2371, digest: null }] }, '2371'],
    ['transfer', [], 'This domain is not a transfer.'],
    ['transfer', { message: 'It was registered here.' }, 'It was registered here.'],
  ])('shows the screen "%s" for the response %j', async (link, answered, text) => {
    changeAnswer(`/${link}`, () => answered)
    await openScreen(`/domains/10040/${link}`)
    await screen.findByText(text)
    expect(screen.queryByRole('dialog')).toBeNull()
  })

  it('sends its EPP code only after it is unlocked', async () => {
    const router = await openScreen('/domains/10040/epp_code')
    await press('Yes, send it to me')
    await dialog('Got error The domain is locked. Please unlock it first.')
    await answer('OK')
    await router.push('/domains/10040/lock')
    await press('Yes, unlock it')
    await dialog('The domain is unlocked now.')
    expect(sent('POST /domains/10040/lock')).toEqual([{ enable: false }])
    await answer('OK')
    await screen.findByText('Do you want to activate the domain lock?')
    await router.push('/domains/10040/epp_code')
    await press('Yes, send it to me')
    await dialog('The EPP code has been sent to kim@example.com.')
    await answer('OK')
    changeAnswer('/epp_code', () => ({ text: 'Your EPP code: 7<b>x&lt;' }))
    await press('Yes, send it to me')
    await dialog('Your EPP code: 7<b>x&lt;')

    await router.push('/domains/10040')
    await screen.findByText('Your domain lock is disabled.')
    await screen.findByText('Whois Privacy is: enabled')
    expect((await screen.findByText(/^Expire Date:/)).textContent).toMatch(/^Expire Date: 2027-08-14/)
  })

  it('reloads its lock state when the response to a change is lost, so that nothing is sent twice', async () => {
    await openScreen('/domains/10040/lock')
    await screen.findByRole('button', { name: 'Yes, unlock it' })
    tellProvider('lost', '/lock')
    const change = press('Yes, unlock it')
    await dialog(/can't tell whether this went through/)
    tellProvider('normal')
    await answer('OK')
    await change
    await press('Try again')
    await screen.findByRole('button', { name: 'Yes, lock it' })
  })

  it('leaves out the states that the registry sends as null', async () => {
    tellProvider('nulls', '/domains/10040')
    await openScreen('/domains/10040')
    await screen.findByText('Nameservers')
    const page = document.querySelector('main')?.textContent
    expect(page).not.toMatch(/disabled|All good|undefined/)
  })

  it("shows the registry's states, errors and logs in any format", async () => {
    changeAnswer('/domains/10040', answer => ({
      ...answer,
      locked: 'Enabled',
      whoisPrivacy: 'pending review',
      autoRenew: 'off',
      errors: { phone: ['missing'] },
      domain_logs: ['Registered', { date: '2026-08-14', years: 1, by: null }],
    }))
    await openScreen('/domains/10040')
    await screen.findByText('Your domain lock is enabled.')
    screen.getByText('Whois Privacy is: pending review')
    screen.getByText('Auto renew: disabled')
    screen.getByText('Errors in Contact Information')
    screen.getByText('Registered')
    screen.getByText('2026-08-14 · 1')
    expect(screen.queryByText(/All good/)).toBeNull()
  })

  it('sends unchanged contact fields back exactly as received', async () => {
    const trade = { ids: [7, 'a'], since: null }
    changeAnswer('/contact', form => ({
      phone: form.phone,
      trade: { label: 'Trade', input: 'hidden', value: trade },
      fax: null,
    }))
    await openScreen('/domains/10040/contact')
    await fill('Phone *', '+1.5550101')
    await press('Update')
    expect(sent('POST /domains/10040/contact')).toEqual([{ phone: '+1.5550101', trade, fax: null }])
  })

  it('sends a value from a browser extension, which fires "input" and "change" at once', async () => {
    await openScreen('/domains/10040/contact')
    const field = await screen.findByLabelText<HTMLInputElement>('Phone *')
    field.value = '+1.5550199 '
    for (const event of ['input', 'change']) field.dispatchEvent(new Event(event, { bubbles: true }))
    await press('Update')
    expect(sent('POST /domains/10040/contact')).toEqual([expect.objectContaining({ phone: '+1.5550199' })])
  })

  it('offers no order without a known price, but still cancels Whois privacy', async () => {
    changeAnswer('/whois', answered => ({ ...answered, cost: null }))
    changeAnswer('/renew', answered => ({ ...answered, total_cost: '' }))
    const router = await openScreen('/domains/10041/whois')
    await screen.findByText(/^There is no price for Whois Privacy/)
    expect(screen.queryByRole('button', { name: 'Place Order' })).toBeNull()
    await router.push('/domains/10045/renew')
    await screen.findByText(/^There is no price for kim.example/)
    expect(screen.queryByRole('button', { name: 'Renew' })).toBeNull()
    // An unpaid invoice, such as the one for next year, doesn't prevent the cancellation either.
    changeAnswer('/whois', answered => ({ ...answered, cost: null, invoice: 20031 }))
    await router.push('/domains/10040/whois')
    await screen.findByRole('button', { name: 'Disable and Cancel Whois Privacy' })
  })

  it('orders Whois privacy, and cancels it only after a confirmation', async () => {
    const router = await openScreen('/domains/10040/whois')
    await press('Disable and Cancel Whois Privacy')
    await answer('Cancel')
    expect(sent('POST /domains/10040/whois')).toEqual([])
    await press('Disable and Cancel Whois Privacy')
    await answer('Disable and Cancel')
    await dialog('Whois privacy has been disabled and canceled.')
    await answer('OK')

    await press('Place Order')
    await dialog(/Whois privacy costs \$5\.00 per year/)
    await answer('Place Order')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    expect(sent('POST /domains/10040/whois')).toEqual([{ enable: false }, { enable: true }])
    const cart = router.currentRoute.value.path
    await answer('OK')

    // Until the order is paid, the screen links to its invoice instead of offering a second order.
    await router.push('/domains/10040/whois')
    const payment = await screen.findByRole('link', { name: 'Go to Payment' })
    expect(payment.getAttribute('href')).toBe(cart)
    expect(screen.queryByRole('button', { name: 'Place Order' })).toBeNull()
  })

  it('can be renewed only once: an unpaid renewal links to its invoice', async () => {
    // The domain is billed in another currency than the account's.
    changeAnswer('/domains/10045', answered =>
      answered.billingDetails
        ? {
            ...answered,
            billingDetails: { ...(answered.billingDetails as object), service_currency_symbol: '€' },
          }
        : answered,
    )
    const router = await openScreen('/domains/10045/renew')
    await press('Renew')
    await answer('Cancel')
    expect(sent('POST /domains/10045/renew')).toEqual([])
    await press('Renew')
    await dialog(/The total cost is €490\.00/)
    await answer('Place Order')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    const cart = router.currentRoute.value.path
    await answer('Go to Payment')
    await router.push('/domains/10045/renew')
    await waitFor(() =>
      expect(screen.getByRole('link', { name: 'Go to Payment' }).getAttribute('href')).toBe(cart),
    )
    expect(screen.queryByRole('button', { name: 'Renew' })).toBeNull()

    // Some invoices have a label instead of a number.
    changeAnswer('/renew', figures => ({ ...figures, invoice: 'SERVICEdomains10041' }))
    await router.push('/domains/10041/renew')
    await waitFor(() =>
      expect(screen.getByRole('link', { name: 'Go to Payment' }).getAttribute('href')).toBe(
        '/cart/SERVICEdomains10041',
      ),
    )
  })
})

describe('the order page', () => {
  const search = async (name: string) => {
    await userEvent.clear(await screen.findByRole('textbox', { name: 'Domain' }))
    await userEvent.type(screen.getByRole('textbox', { name: 'Domain' }), `${name}{Enter}`)
  }

  it('registers an available name after a refused field is corrected, and searches only once', async () => {
    const router = await openScreen('/domains/order')
    await screen.findByRole('textbox', { name: 'Domain' })
    expect(asked('/domains')).toEqual([])
    await search('Brand-New.shop')
    await screen.findByText(/You can register it for \$4\.00\. Renewal cost will be \$32\.00\./)
    await follow('Register brand-new.shop')

    await fill('Phone *', '555')
    await userEvent.click(screen.getByRole('radio', { name: 'Enabled' }))
    await press('Continue')
    await dialog(/Got Error:\s+The phone number must begin/)
    await answer('OK')
    expect(screen.getByLabelText('Phone *').getAttribute('aria-invalid')).toBe('true')
    await fill('Phone *', '+1 555 0102')
    await press('Continue')
    await screen.findByText(/renew after every year at \$37\.00/)
    screen.getByText('$9.00')
    expect(screen.getByRole('button', { name: 'Place Order' })).toHaveProperty('disabled', true)
    await userEvent.click(screen.getByRole('checkbox'))
    await press('Place Order')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))

    const order = { hostname: 'brand-new.shop', type: 'register', whois_privacy: true, phone: '+1 555 0102' }
    expect(sent('POST /domains/order')).toEqual([expect.objectContaining(order)])
    expect(sent('PATCH /domains/order').at(-1)).toEqual(sent('POST /domains/order')[0])
    expect(asked('/search/')).toEqual(['POST /domains/search/brand-new.shop'])
  })

  it('transfers a taken name, and stays open when the provider refuses the order', async () => {
    const router = await openScreen('/domains/order/taken.shop')
    await follow('Transfer taken.shop')
    await fill('EPP Code *', ' secret-code ')
    tellProvider('refuse', '/order')
    await press('Continue')
    await dialog(/This is not possible now/)
    await answer('OK')
    tellProvider('normal')
    await press('Continue')
    await screen.findByText('Domain Transfer')
    expect(screen.getAllByText('$32.00')).toHaveLength(2)

    await userEvent.click(screen.getByRole('checkbox'))
    tellProvider('refuse', '/order')
    await press('Place Order')
    await dialog(/This is not possible now/)
    expect(router.currentRoute.value.path).toBe('/domains/order/taken.shop/transfer')
    const order = { type: 'transfer', whois_privacy: false, epp_code: 'secret-code' }
    expect(sent('POST /domains/order')).toEqual([expect.objectContaining(order)])
  })

  it('marks the fields that the registry refuses, even if the refusal is a server error', async () => {
    await openScreen('/domains/order/free-name.com/register')
    await screen.findByLabelText('Phone *')
    tellProvider('crash', '/order')
    changeAnswer('/order', () => ({ message: [{ field: 'phone', text: 'Too short.' }] }))
    await press('Continue')
    await dialog(/Got Error:\s+Too short/)
    await answer('OK')
    screen.getByRole('textbox', { name: 'Phone *', description: 'Too short.' })
  })

  it.each([
    ['registers no taken name', 'taken.shop/register', 'Transfer taken.shop'],
    ['transfers no free name', 'free-name.com/transfer', 'Register free-name.com'],
  ])('%s, even if its URL is opened directly', async (_, path, offer) => {
    await openScreen(`/domains/order/${path}`)
    await screen.findByRole('link', { name: offer })
    expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull()
  })

  it.each<[string, unknown]>([
    ['a message', { text: 'Validated' }],
    ['a success and a message', { success: true, text: 'All is well.' }],
    ['an empty list', []],
    ['a plain string', 'ok'],
    ['null', null],
  ])('places the order when the provider answers with %s', async (_, answered) => {
    const router = await openScreen('/domains/order/free-name.com/register')
    await screen.findByLabelText('Phone *')
    changeAnswer('/domains/order', () => answered)
    await press('Continue')
    await userEvent.click(await screen.findByRole('checkbox', { name: /I have read/ }))
    await press('Place Order')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/cart'))
    expect(screen.queryByRole('dialog')).toBeNull()
    expect(sent('POST /domains/order')).toHaveLength(1)
  })

  it('keeps edited fields when the form reloads after a change of the account', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true })
    const router = await openScreen('/home')
    tellProvider('slow', '/account')
    void apiClient.post(apiAddress('account'), { city: 'Elsewhere' }).catch(() => undefined)
    tellProvider('normal')
    await router.push('/domains/order/free-name.com/register')
    await fill('Phone *', '+1.5550199')
    changeAnswer('/domains/order', ({ fields, ...form }) => ({
      ...form,
      fields: (fields as object[]).map(field => ({ ...field, value: 'Elsewhere' })),
    }))
    await vi.advanceTimersByTimeAsync(4000)
    vi.useRealTimers()
    await waitFor(() => expect(screen.getByLabelText('City *')).toHaveProperty('value', 'Elsewhere'))
    expect(screen.getByLabelText('Phone *')).toHaveProperty('value', '+1.5550199')
  })

  it('registers a name without a transfer price, but not one without a registration price', async () => {
    changeAnswer('/search/', ({ domain_result: result, ...found }) => ({
      ...found,
      // Only the value `false` would end the search.
      continue: 0,
      // The provider may send the corrected name only here, and not in `domain_result`.
      domain: 'free-name.com',
      domain_result: { ...(result as object), domain: undefined, transfer_cost: undefined },
      suggestions: ['dear.shop'],
    }))
    await openScreen('/domains/order/free.name')
    await screen.findByRole('link', { name: 'Register free-name.com' })
    expect(screen.queryByRole('dialog')).toBeNull()
    await follow('Register free-name.com')
    await follow('Go Back')
    expect(asked('/search/')).toHaveLength(1)
    changeAnswer('/search/', () => ({ domain_result: { domain: 'dear.shop', available: true, renewal: 5 } }))
    await follow('Check Prices dear.shop')
    await screen.findByText(/^There is no price for dear.shop/)
    expect(screen.queryByRole('link', { name: 'Register dear.shop' })).toBeNull()
  })

  it('explains a failed search, and shows no order form for a premium name', async () => {
    const router = await openScreen('/domains/order')
    await search('nonsense')
    await dialog(/nonsense is no domain name\.\s+Please enter one/)
    await answer('OK')
    await router.push('/domains/order/abc.com/register')
    await screen.findByText(
      /Email support@halvex.example if you would like to purchase this domain for \$1200\.00/,
    )
    expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull()
  })

  it('shows the right result after going back from the failed search for another name', async () => {
    const router = await openScreen('/domains/order/free-name.com')
    await screen.findByText(/You can register it for/)
    changeAnswer('broken.shop', () => ({ success: false, text: 'The registry is closed.' }))
    await router.push('/domains/order/broken.shop')
    await dialog(/The registry is closed/)
    await answer('OK')
    router.back()
    await screen.findByRole('link', { name: 'Register free-name.com' })
    await waitFor(() => expect(screen.queryByText(/The registry is closed/)).toBeNull())
  })

  it.each(['nonsense', 'broken.shop'])(
    'opens no dialog about the search for "%s" if the customer has gone back',
    async name => {
      vi.useFakeTimers({ shouldAdvanceTime: true })
      const router = await openScreen('/domains/order')
      tellProvider('slow', '/search')
      changeAnswer('broken.shop', () => ({ success: false, text: 'No.' }))
      await router.push(`/domains/order/${name}`)
      await dialog(/Please wait! Searching/)
      await router.push('/domains/order')
      await vi.advanceTimersByTimeAsync(4000)
      vi.useRealTimers()
      expect(screen.queryByRole('dialog')).toBeNull()
    },
  )

  it('shows prices without a currency symbol if the currency is uncertain', async () => {
    changeAnswer('/account', account => ({
      ...account,
      data: { ...(account.data as object), currency: 'EUR' },
    }))
    changeAnswer('/search/', found => ({ ...found, currencySymbol: undefined }))
    await openScreen('/domains/order/free-name.com')
    await screen.findByText(/You can register it for 12\.00\./)
  })

  it('sends the name from the URL as a single path segment', async () => {
    await openScreen(`/domains/order/${encodeURIComponent('account/apikey?a=')}`)
    await waitFor(() => expect(asked('POST')).toEqual(['POST /domains/search/account%2Fapikey%3Fa%3D']))
  })
})
