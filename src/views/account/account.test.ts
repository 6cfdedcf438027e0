import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { accountOf } from '#fake-provider/records/account'
import { openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { provider, requests, sent, tellProvider } from '#tests/provider'
import { useAccountStore } from '@/core/stores/accountStore'
import { locksOut } from './ipRanges'

const card = async (title: string) =>
  within((await screen.findByRole('heading', { name: title, level: 2 })).closest('section')!)

const limitsCard = () => card('Session IP Security Limits')

describe('account settings', () => {
  it('adds and removes IP ranges without losing text typed into other cards', async () => {
    await openScreen('/account/settings')
    await screen.findByText('192.0.2.44')
    const key = await screen.findByLabelText('SSH Keys')
    await userEvent.type(key, 'ssh-ed25519 AAAA')

    const limits = await limitsCard()
    await press('Add Range')
    await limits.findByText('This is no range of IP addresses.')
    await userEvent.type(limits.getByLabelText('Start IP'), '192.0.2.1')
    await userEvent.type(limits.getByLabelText('End IP'), '192.0.2.9')
    await userEvent.selectOptions(limits.getByLabelText('Restrict'), 'Only API')
    await press('Add Range')
    const row = await limits.findByRole('row', { name: '192.0.2.1 192.0.2.9 Only API Remove' })
    await userEvent.click(within(row).getByRole('button', { name: 'Remove' }))
    await waitFor(() => expect(limits.queryByRole('button', { name: 'Remove' })).toBeNull())
    expect(sent('POST /account/iplimits')).toEqual([
      { start: '', end: '', restrict: 'Web & API' },
      { start: '192.0.2.1', end: '192.0.2.9', restrict: 'Only API' },
    ])
    expect(sent('PATCH /account/iplimits')).toEqual([{ start: '192.0.2.1', end: '192.0.2.9' }])
    expect(key).toHaveProperty('value', 'ssh-ed25519 AAAA')
  })

  it('saves each card separately, and shows a refusal even if its status is 200', async () => {
    await openScreen('/account/settings')
    await screen.findByText('192.0.2.44')
    await userEvent.click(screen.getByLabelText('Disable Reinstalls'))
    await press('Update Account Features')
    await (await card('Account Features')).findByText('Success!')
    expect(sent('POST /account/features')).toEqual([{ disable_reinstall: true, disable_reset: false }])

    const keys = await card('SSH Keys')
    await userEvent.type(keys.getByRole('textbox'), 'ssh-ed25519 AAAA')
    vi.spyOn(provider, 'fetch').mockResolvedValueOnce(Response.json({ success: false, text: 'Locked' }))
    await press('Update SSH Public Key')
    await keys.findByText('Locked')
    await press('Update SSH Public Key')
    await keys.findByText('Success!')
    expect(sent('POST /account/sshkey')).toEqual(Array(2).fill({ sshKey: 'ssh-ed25519 AAAA' }))
  })

  it('needs a second press for changes that could cost customers their access', async () => {
    const { data, limits } = accountOf(signInAs('kim'))
    data.api_key = 'in use'
    limits.push({ start: '192.0.2.40', end: '192.0.2.50', restrict: 'Web & API' })
    await openScreen('/account/settings', { as: null })
    await press('Generate New API Key')
    await screen.findByText(/replaces this one at once/)
    expect(sent('POST /account/apikey')).toEqual([])
    await press('Generate New API Key')
    await waitFor(() => expect(screen.getByLabelText('API Access')).not.toHaveProperty('value', 'in use'))
    expect(screen.queryByText(/replaces this one at once/)).toBeNull()

    const ranges = await limitsCard()
    await userEvent.type(ranges.getByLabelText('Start IP'), '198.51.100.1')
    await userEvent.type(ranges.getByLabelText('End IP'), '198.51.100.9')
    await press('Add Range')
    const row = await ranges.findByRole('row', { name: '198.51.100.1 198.51.100.9 Web & API Remove' })
    // Without the range that contains the customer's address, the other range locks them out.
    const remove = () => userEvent.click(ranges.getAllByRole('button', { name: 'Remove' })[0]!)
    await remove()
    await ranges.findByText(/leaves out your own address, 192.0.2.44/)
    expect(sent('PATCH /account/iplimits')).toEqual([])
    await userEvent.click(within(row).getByRole('button', { name: 'Remove' }))
    await waitFor(() => expect(ranges.getAllByRole('button', { name: 'Remove' })).toHaveLength(1))
    await remove()
    await waitFor(() => expect(ranges.queryByRole('button', { name: 'Remove' })).toBeNull())

    await press('Add Range')
    await ranges.findByText(/leaves out your own address/)
    expect(sent('POST /account/iplimits')).toHaveLength(1)
    await press('Add Range')
    await ranges.findByRole('row', { name: '198.51.100.1 198.51.100.9 Web & API Remove' })
  })

  it('shows a new API key and offers to generate another one', async () => {
    await openScreen('/account/settings')
    await waitFor(() =>
      expect(screen.getByRole('button', { name: 'Generate API Key' })).toHaveProperty('disabled', false),
    )
    await press('Generate API Key')
    await screen.findByRole('button', { name: 'Generate New API Key' })
    expect(screen.getByLabelText('API Access')).toMatchObject({ readOnly: true, value: /^\w{32}$/ })
  })

  it.each([
    [
      'a new API key',
      'Generate API Key',
      () => screen.findByRole('button', { name: 'Generate New API Key' }),
    ],
    [
      'a changed setting',
      'Update Account Features',
      () => screen.findByRole('checkbox', { name: 'Disable Reinstalls', checked: true }),
    ],
  ])('keeps %s when an older account response arrives late', async (_, button, findChange) => {
    await openScreen('/account/settings')
    await screen.findByText('192.0.2.44')
    const { fetch } = provider
    let deliver = () => {}
    vi.spyOn(provider, 'fetch').mockImplementationOnce(async request => {
      const answer = await fetch(request)
      await new Promise<void>(resolve => (deliver = resolve))
      return answer
    })
    const late = useAccountStore().load()
    await userEvent.click(screen.getByLabelText('Disable Reinstalls'))
    await press(button)
    await screen.findByText('Success!')
    deliver()
    await late
    await findChange()
  })

  it('shows beside each linked account whether its request is running and why it failed', async () => {
    Object.assign(accountOf(signInAs('kim')).oauthconfig.providers.GitHub!, { url: 'javascript:alert(1)' })
    await openScreen('/account/settings', { as: null })
    const google = within(await screen.findByRole('row', { name: /Google/ }))
    for (const name of ['Unlink', 'Log Out']) {
      tellProvider('silent', '/oauth/')
      await userEvent.click(google.getByRole('button', { name }))
      expect(google.getByRole('button', { name })).toMatchObject({ disabled: true, ariaBusy: 'true' })
    }
    const calls = requests.slice(-2).map(({ method, address }) => `${method} ${address}`)
    expect(calls).toEqual(['DELETE /account/oauth/Google', 'GET /account/oauth/Google/logout'])

    const github = within(screen.getByRole('row', { name: /GitHub/ }))
    expect(github.queryByRole('link')).toBeNull()
    tellProvider('fail', '/oauth/')
    await userEvent.click(github.getByRole('button', { name: 'Unlink' }))
    await github.findByText(/can't tell whether/)
    expect(google.queryByText(/can't tell whether/)).toBeNull()
    tellProvider('normal')
    await userEvent.click(github.getByRole('button', { name: 'Unlink' }))
    await github.findByText('Not Linked')
  })

  it('shows an error when the account fails to reload', async () => {
    await openScreen('/account/settings')
    await screen.findByText('192.0.2.44')
    tellProvider('fail', '/account')
    await useAccountStore().load()
    await screen.findByText('Your account could not be loaded.')
    tellProvider('normal')
    await press('Try again')
    await waitFor(() => expect(screen.queryByText('Your account could not be loaded.')).toBeNull())
  })

  it('enables two-factor sign-in only with a correct code, even if the box is checked', async () => {
    await openScreen('/account/settings', { as: 'new' })
    await screen.findByText('192.0.2.44')
    await userEvent.click(screen.getByLabelText('Enable Google two-factor authentication'))
    const field = screen.getByLabelText('Enter the code from the authenticator app')
    await userEvent.type(field, '1')
    await press('Update Two-Factor Authentication')
    await screen.findByText(/This code is wrong/)
    expect(screen.queryByText('Two-factor authentication is enabled')).toBeNull()
    await userEvent.type(field, '{Backspace}123456')
    await press('Update Two-Factor Authentication')
    await screen.findByText('Two-factor authentication is enabled')
    expect(sent('POST /account/2fa')).toEqual([{ '2fa_google_code': '1' }, { '2fa_google_code': '123456' }])
  })

  it('saves no defaults and calls no key missing before the account has loaded', async () => {
    tellProvider('fail', '/account')
    await openScreen('/account/settings')
    await screen.findByText('Your account could not be loaded.')
    for (const name of ['Update Account Features', 'Set SSH Public Key']) {
      expect(screen.getByRole('button', { name })).toHaveProperty('disabled', true)
    }
    expect(screen.queryAllByPlaceholderText(/has been set up yet/)).toEqual([])
    tellProvider('normal')
    await press('Try again')
    await waitFor(() => expect(screen.getAllByPlaceholderText(/has been set up yet/)).toHaveLength(2))
  })
})

describe('change of password', () => {
  it('sends only the new password, once both entries match', async () => {
    await openScreen('/account/pass')
    await press('Update Password')
    await screen.findByText('Confirm Password is required')
    await userEvent.type(screen.getByLabelText('New Password'), 'Halvex#2027')
    await userEvent.type(screen.getByLabelText('Confirm Password'), 'Halvex#2028')
    await press('Update Password')
    await screen.findByText('Passwords must match')
    expect(sent('POST /account/password')).toEqual([])

    await userEvent.type(screen.getByLabelText('Confirm Password'), '{Backspace}7')
    await press('Update Password')
    await screen.findByText('Success!')
    expect(sent('POST /account/password')).toEqual([{ password: 'Halvex#2027' }])
  })

  it.each([
    { error: 'Too weak' },
    { status: 'error', message: 'Too weak' },
    { success: '0', text: 'Too weak' },
  ])('reports no success when the provider refuses with %j', async refusal => {
    await openScreen('/account/pass')
    await userEvent.type(await screen.findByLabelText('New Password'), 'x')
    await userEvent.type(screen.getByLabelText('Confirm Password'), 'x')
    vi.spyOn(provider, 'fetch').mockResolvedValueOnce(Response.json(refusal))
    await press('Update Password')
    await screen.findByText('Too weak')
    expect(screen.queryByText('Success!')).toBeNull()
  })
})

describe('contact details', () => {
  it('saves all fields, including unchanged ones, once the account has loaded', async () => {
    await openScreen('/account/info')
    expect(screen.queryByRole('button', { name: 'Update Info' })).toBeNull()
    const name = await screen.findByLabelText('Name')
    await userEvent.type(name, ' Jr.')
    await userEvent.type(screen.getByLabelText('State'), '!')
    await userEvent.type(screen.getByLabelText('Alternate Email for Invoices'), 'books@example.com')
    await userEvent.click(screen.getByLabelText(/Password Resets/))
    await press('Update Info')
    await waitFor(() => expect(sent('POST /account')).toHaveLength(1))
    const [saved] = sent('POST /account') as [object]
    expect(Object.keys(saved).join(' ')).toBe(
      'name company address address2 city state country zip phone timezone email_invoices email_abuse gstin ' +
        'disable_email_notifications disable_reset disable_server_notifications disable_reinstall',
    )
    expect(saved).toMatchObject({
      ...{ name: 'Kim Sample Jr.', state: 'OR!', country: 'US', email_invoices: 'books@example.com' },
      ...{ disable_reset: true, disable_reinstall: false },
    })
    await screen.findByRole('link', { name: /Kim Sample Jr\./ })
    expect(JSON.parse(localStorage.getItem('user')!)).toMatchObject({ name: 'Kim Sample Jr.' })
  })

  it('sends unchanged values back exactly as the provider wrote them', async () => {
    const asItCame = { company: null, zip: 97201, disable_reset: 0, disable_reinstall: '1' }
    Object.assign(accountOf(signInAs('kim')).data, asItCame)
    await openScreen('/account/info', { as: null })
    await userEvent.click(await screen.findByLabelText(/Server Invoice Reminder/))
    await userEvent.click(screen.getByLabelText('Disable Reinstall.'))
    await press('Update Info')
    await screen.findByText('Success!')
    expect(sent('POST /account')).toMatchObject([
      { ...asItCame, disable_reinstall: false, disable_server_notifications: true },
    ])
  })

  it('takes over late changes from another screen, except in fields that were edited', async () => {
    await openScreen('/account/info')
    await userEvent.type(await screen.findByLabelText('Name'), ' Jr.')
    Object.assign(useAccountStore().data, { disable_reinstall: true, name: 'Kim' })
    await press('Update Info')
    await screen.findByText('Success!')
    expect(sent('POST /account')).toMatchObject([{ name: 'Kim Sample Jr.', disable_reinstall: true }])
  })

  it('saves language and currency at once, in separate requests', async () => {
    const { data } = accountOf(signInAs('kim'))
    Object.assign(data, { locale: null, currency: 'CHF' })
    await openScreen('/account/info', { as: null })
    expect(await screen.findByLabelText('Currency')).toHaveProperty('value', 'CHF')
    await userEvent.selectOptions(screen.getByLabelText('Currency'), 'EUR')
    const language = screen.getByLabelText('Language')
    await userEvent.selectOptions(language, 'العربية')
    await waitFor(() => expect(document.documentElement.dir).toBe('rtl'))
    expect(sent('PATCH /account')).toEqual([{ currency: 'EUR' }, { locale: 'ar' }])

    tellProvider('fail', '/account')
    await waitFor(() => expect(language).toHaveProperty('disabled', false))
    await userEvent.selectOptions(language, 'Deutsch')
    // The page is in Arabic now.
    await screen.findByText(/^لا يمكننا معرفة/)
    expect(language).toHaveProperty('value', 'ar')
  })

  it('shows beside the button whether they were saved', async () => {
    await openScreen('/account/info')
    await screen.findByLabelText('Name')
    tellProvider('fail', '/account')
    await press('Update Info')
    await screen.findByText(/can't tell whether this was saved/)
    expect(requests.filter(({ method }) => method === 'POST')).toHaveLength(1)
    expect(screen.queryByText('Success!')).toBeNull()
    tellProvider('normal')
    await press('Update Info')
    await screen.findByText('Success!')
  })
})

it.each([
  ['192.0.2.44', [], ['192.0.2.1 192.0.2.43'], true],
  ['192.0.2.44', [], ['192.0.2.1 192.0.2.100'], false],
  ['::ffff:192.0.2.44', [], ['192.0.2.44 192.0.2.44'], false],
  ['2001:db8::1f', [], ['2001:db8:: 2001:db8::ffff'], false],
  ['2001:db8::1f', [], ['192.0.2.1 192.0.2.100'], true],
  ['192.0.2.44', ['198.51.100.1 198.51.100.2'], ['198.51.100.1 198.51.100.9'], false],
  ['', [], ['192.0.2.1 192.0.2.100'], false],
])(
  'tells whether the address %j is locked out when the ranges %j become %j: %s',
  (address, present, next, expected) => {
    const limits = (ranges: string[]) =>
      ranges.map(range => {
        const [start, end] = range.split(' ')
        return { start, end, restrict: 'Web & API' }
      })
    expect(locksOut(address, limits(present), limits(next))).toBe(expected)
  },
)
