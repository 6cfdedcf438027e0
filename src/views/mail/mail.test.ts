import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { Chart } from 'chart.js'
import { describe, expect, it, vi } from 'vitest'
import { services } from '#fake-provider/records/mail'
import { mailAlert, relayOf } from '#fake-provider/records/mailRelay'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, sent, tellProvider } from '#tests/provider'

const follow = async (name: string | RegExp) => userEvent.click(await screen.findByRole('link', { name }))
const type = async (label: string | RegExp, text: string) =>
  userEvent.type(await screen.findByLabelText(label), text)
const dialog = async (text: string | RegExp) => within(await screen.findByRole('dialog')).findByText(text)
const asked = (part: string) =>
  requests.map(({ address }) => address).filter(address => address.startsWith(`/mail/11003/${part}`))
const linkTo = async (name: string) => (await screen.findByRole('link', { name })).getAttribute('href')
const service = () => services.rowsOf([...provider.sessions.values()][0]!)[0]!

describe('the log', () => {
  it('shows the search of its URL, also after going back', async () => {
    const router = await openScreen('/mail/11003/log?subject=order&page=2&user=kim')
    await press(/Options/)
    expect(await screen.findByLabelText('Subject')).toHaveProperty('value', 'order')
    await userEvent.selectOptions(screen.getByLabelText('Delivered'), 'Failed')
    await press('Search')
    await waitFor(() => expect(asked('log').at(-1)).toMatch('?page=1&limit=25&subject=order&delivered=0'))
    expect(router.currentRoute.value.query).toMatchObject({ user: 'kim', to: '', page: '1' })

    router.back()
    await waitFor(() => expect(screen.getByLabelText('Delivered')).toHaveProperty('value', ''))
    expect(asked('log').at(-1)).toMatch('?page=2&limit=25&subject=order')
    await follow('Back')
    await screen.findByText('Connection Info')
    expect(asked('log')).toHaveLength(3)
  })

  it('shows "No results" for an empty search, and an error for a failed one', async () => {
    await openScreen('/mail/11003/log?to=nobody')
    await screen.findByText('No results')
    expect(screen.getByRole('button', { name: 'Next' })).toHaveProperty('disabled', true)
    await press(/Options/)
    tellProvider('fail', '/log')
    await press('Reset')
    await screen.findByRole('alert')
    expect(screen.queryByText('No results')).toBeNull()
    tellProvider('normal')
    await press('Try again')
    await screen.findByText(/of 168$/)
  })

  it("calculates the number of pages from the provider's page size", async () => {
    changeAnswer('/log', answer => ({ ...answer, limit: 50 }))
    await openScreen('/mail/11003/log')
    await screen.findByText(/of 84$/)
    await press('Next')
    await waitFor(() => expect(asked('log').at(-1)).toMatch('?page=2&limit=50'))
  })

  it('offers the first, the last and the nearest 500 pages of a million messages', async () => {
    changeAnswer('/log', answer => ({ ...answer, total: 1_000_000 }))
    await openScreen('/mail/11003/log?page=300')
    const pages = within(await screen.findByRole('combobox', { name: 'Page' }))
    expect(pages.getAllByRole<HTMLOptionElement>('option').map(({ text }) => Number(text))).toEqual([
      1,
      ...Array.from({ length: 500 }, (_, index) => 50 + index),
      40_000,
    ])
  })

  it('keeps typed filters when the customer opens the next page', async () => {
    await openScreen('/mail/11003/log')
    await press(/Options/)
    await type('Subject', 'order')
    await press('Next')
    await waitFor(() => expect(asked('log').at(-1)).toMatch(/\?page=2&limit=25$/))
    expect(screen.getByLabelText('Subject')).toHaveProperty('value', 'order')
    await press('Reset')
    expect(screen.getByLabelText('Subject')).toHaveProperty('value', '')
  })

  it('explains why a message failed, unblocks its sender, and returns to the search', async () => {
    const router = await openScreen('/mail/11003/log?from=survey&delivered=0')
    const [first] = await screen.findAllByRole('link', { name: /^m\w{4}$/ })
    await userEvent.click(first!)
    await screen.findByText(/The sender was blocked/)
    screen.getByText('554 5.7.1 Sender blocked by the relay')
    await press('Unblock survey@sample-shop.example')
    await dialog('survey@sample-shop.example unblocked')
    await press('OK')
    await waitFor(() => expect(screen.queryByRole('button', { name: /^Unblock/ })).toBeNull())
    expect(sent('POST /mail/11003/delist')).toEqual([{ unblock: 'survey@sample-shop.example' }])
    await follow('Back')
    await waitFor(() =>
      expect(router.currentRoute.value.fullPath).toBe('/mail/11003/log?from=survey&delivered=0'),
    )
  })
})

it("shows a message with the log's data if the provider has no details about it", async () => {
  await openScreen('/mail/11003/log?delivered=0&from=shop@')
  const [first] = await screen.findAllByRole('link', { name: /^m\w{4}$/ })
  // The log's next page arrives after the customer has left the log, but before the response for the message.
  const { fetch } = provider
  let leave = () => {}
  const left = new Promise<void>(resolve => (leave = resolve))
  let nextPage: Promise<Response> | undefined
  provider.fetch = async request => {
    if (request.url.includes('page=2')) return (nextPage = left.then(() => fetch(request)))
    leave()
    await nextPage
    return fetch(request)
  }
  await press('Next')
  tellProvider('refuse', '/log/')
  await userEvent.click(first!)
  await screen.findByText('Details')
  screen.getByText('Failed')
  expect(screen.queryByRole('alert')).toBeNull()
})

describe('the statistics', () => {
  const figure = (name: string) => screen.getByText(name).nextSibling?.textContent
  const count = (outcome: number) =>
    relayOf(service()).messages.filter(({ delivered }) => delivered === outcome).length

  it('shows the chosen period, links to the log, and destroys its charts when it closes', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true })
    tellProvider('slow', '/stats')
    const router = await openScreen('/mail/11003/stats')
    await screen.findByRole('button', { name: 'All Time' })
    tellProvider('normal')
    await press('All Time')
    await waitFor(() => expect(figure('You Sent')).toBe('4200'))
    // The delayed response for "1 Hour" arrives now, and must not replace the newer one.
    await vi.advanceTimersByTimeAsync(4000)
    vi.useRealTimers()
    expect(figure('Current Cost')).toBe('$8.40')
    expect(figure('We Delivered')).toBe(String(count(1)))
    expect(asked('stats')).toEqual(['/mail/11003/stats?time=1h', '/mail/11003/stats?time=all'])
    expect(await linkTo('anna@customer.example')).toBe('/mail/11003/log?to=anna@customer.example')
    expect(await linkTo('shop@sample.example')).toBe('/mail/11003/log?from=shop@sample.example')
    expect(await linkTo('203.0.113.14')).toBe('/mail/11003/log?origin=203.0.113.14')
    expect(figure('You Sent')).toBe('4200')
    expect(Object.values(Chart.instances)).toHaveLength(3)
    await router.push('/mail/11003')
    await waitFor(() => expect(Object.values(Chart.instances)).toEqual([]))
  })

  it('lists the senders or domains with the most bounces first', async () => {
    const router = await openScreen('/mail/11003/deliverability')
    const bounces = () =>
      screen
        .getAllByRole('row')
        .slice(1)
        .map(row => Number(within(row).getAllByRole('cell')[1]?.textContent))
    await screen.findByText('shop@sample.example')
    expect(figure('Total Delivered')).toBe(count(1).toLocaleString('en'))
    expect(figure('Total Bounced')).toBe(count(0).toLocaleString('en'))
    expect(bounces()).toEqual(bounces().sort((a, b) => b - a))
    await follow('Deliverability by Domain')
    await screen.findByText('sample.example')
    expect(router.currentRoute.value.query).toEqual({ filter_domain: '1' })
    expect(asked('deliverability').at(-1)).toBe('/mail/11003/deliverability?filter_domain=1')
    await userEvent.selectOptions(screen.getByLabelText('Page Size'), 'All')
    expect(screen.queryByRole('button', { name: 'Prev' })).toBeNull()
  })
})

describe('blocked addresses', () => {
  it('unblocks an address by a click, and keeps a refused one in the form', async () => {
    const router = await openScreen('/mail/11003')
    relayOf(service()).blocked.set('survey@sample-shop.example', 'local')
    await router.push('/mail/11003/delist')
    await type('Unblock Email Address', 'kim@example.com')
    await press('Unblock')
    await dialog(/Unable to unblock email\s+kim@example.com is not blocked/)
    await press('OK')
    expect(screen.getByLabelText('Unblock Email Address')).toHaveProperty('value', 'kim@example.com')

    const newsletter = 'newsletter@sample-shop.example'
    await userEvent.click(screen.getAllByRole('button', { name: newsletter })[0]!)
    await dialog(`${newsletter} unblocked`)
    await press('OK')
    await waitFor(() => expect(screen.queryByText(newsletter)).toBeNull())
    await press('offers@sample-shop.example')
    await dialog('offers@sample-shop.example unblocked')
  })

  it('keeps an address that is typed while the tables reload', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true })
    await openScreen('/mail/11003/delist')
    await type('Unblock Email Address', 'newsletter@sample-shop.example')
    const { fetch } = provider
    provider.fetch = async request => {
      const answer = await fetch(request)
      if (request.method === 'POST') tellProvider('slow', '/delist')
      return answer
    }
    await press('Unblock')
    await screen.findByText('newsletter@sample-shop.example unblocked')
    await press('OK')
    const field = screen.getByLabelText('Unblock Email Address')
    await userEvent.clear(field)
    await userEvent.type(field, 'offers@sample-shop.example')
    await vi.advanceTimersByTimeAsync(3000)
    vi.useRealTimers()
    await waitFor(() =>
      expect(screen.getByRole('button', { name: 'Unblock' })).toHaveProperty('disabled', false),
    )
    expect(field).toHaveProperty('value', 'offers@sample-shop.example')
  })

  it('lists a blocked message even if its sender is unknown', async () => {
    const MimeRecipients = ['anna@customer.example', 'ben@customer.example']
    changeAnswer('/delist', () => ({ local: [{ SMTPFrom: null, Subject: 'Returned', MimeRecipients }] }))
    await openScreen('/mail/11003/delist')
    await screen.findByRole('cell', { name: 'Returned' })
    screen.getByRole('cell', { name: MimeRecipients.join(', ') })
    expect(screen.getAllByRole('button', { name: /nblock/ })).toHaveLength(1)
  })
})

it.each([
  ['log', 'No results', 1],
  ['stats', 'There is no mail recorded yet within this timeframe.', 3],
  ['deliverability', 'No data available', 1],
  ['delist', 'No data available', 3],
])('/%s shows an empty response as empty, and not as an error', async (path, text, count) => {
  changeAnswer(`/${path}`, () => [])
  await openScreen(`/mail/11003/${path}`)
  expect(await screen.findAllByText(text)).toHaveLength(count)
  expect(screen.queryByRole('alert')).toBeNull()
})

describe('alerts', () => {
  it('adds and edits an alert, and keeps the input until the provider accepts it', async () => {
    await openScreen('/mail/11003/alerts')
    await press('Add New')
    await type(/^Amount/, 'many')
    await type(/^Where to send/, 'kim@example.com')
    await press('Submit')
    await screen.findByText('Please select a notification type.')
    await userEvent.click(screen.getByPlaceholderText('Notification Type *'))
    await userEvent.click(await screen.findByText('Bounced messages in an hour'))
    await press('Submit')
    await screen.findByText('Please enter the amount as a number.')

    const amount = screen.getByLabelText(/^Amount/)
    await userEvent.clear(amount)
    await userEvent.type(amount, '20')
    await userEvent.click(screen.getByLabelText('Enable Alert'))
    await press('Submit')
    await screen.findByRole('cell', { name: 'Bounced messages in an hour' })
    expect(screen.queryByRole('dialog')).toBeNull()
    const alert = { action: 'add', alert_id: 0, type: 'bounces', value: '20', to: 'kim@example.com' }
    expect(sent('POST /mail/11003/alerts').at(-1)).toEqual({ ...alert, enabled: true })

    await userEvent.click(screen.getAllByRole('button', { name: 'Edit' })[0]!)
    await userEvent.click(screen.getByLabelText('Enable Alert'))
    await press('Submit')
    await screen.findByRole('cell', { name: 'No' })
    const changed = { action: 'edit', alert_id: 71, type: 'usage', value: '5000', to: 'kim@example.com' }
    expect(sent('POST /mail/11003/alerts').at(-1)).toEqual({ ...changed, enabled: false })
  })

  it('shows the same state in the table and in the form, and deletes only after a confirmation', async () => {
    const router = await openScreen('/mail/11003')
    const samples = [1, '1', true, 0, '0', 2].map((alert_enabled, alert_id) =>
      mailAlert({ alert_id, alert_enabled }),
    )
    relayOf(service()).alerts = samples
    await router.push('/mail/11003/alerts')
    await screen.findAllByRole('button', { name: 'Edit' })
    const cells = screen.getAllByText(/^(Yes|No)$/).map(({ textContent }) => textContent)
    expect(cells).toEqual(['Yes', 'Yes', 'Yes', 'No', 'No', 'Yes'])
    for (const [position, isTicked] of [true, true, true, false, false, true].entries()) {
      await userEvent.click(screen.getAllByRole('button', { name: 'Edit' })[position]!)
      expect(screen.getByLabelText('Enable Alert')).toHaveProperty('checked', isTicked)
      await press('Cancel')
    }

    const askToDelete = () => userEvent.click(screen.getAllByRole('button', { name: 'Delete' })[4]!)
    await askToDelete()
    await dialog('Are you sure you want to delete this alert?')
    await press('Cancel')
    await askToDelete()
    expect(sent('DELETE /mail/11003/alerts/4')).toEqual([])
    await userEvent.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Delete' }))
    await waitFor(() => expect(screen.getAllByRole('button', { name: 'Edit' })).toHaveLength(5))
    expect(sent('DELETE /mail/11003/alerts/4')).toHaveLength(1)
  })
})

describe('deny rules', () => {
  it('keeps the form open until the provider accepts a rule, and adds one without changing another', async () => {
    await openScreen('/mail/11003/deny_rules')
    expect(await linkTo('81')).toBe('/mail/11003/log?from=bounce-')
    await press('Edit')
    expect(await screen.findByLabelText(/^Data/)).toHaveProperty('value', 'bounce-')
    await press('X')
    await press('Add New')
    await userEvent.click(screen.getByLabelText(/^Sender Email - /))
    await type(/^Data/, 'spam.example')
    await press('Submit')
    await screen.findByText('This is not an email address.')
    await userEvent.click(screen.getByLabelText(/^Sender Domain/))
    await press('Submit')
    await screen.findByRole('cell', { name: 'spam.example' })
    expect(sent('POST /mail/11003/rules').at(-1)).toEqual({ type: 'domain', data: 'spam.example' })

    const [edit] = screen.getAllByRole('button', { name: 'Edit' })
    await userEvent.click(edit!)
    await type(/^Data/, 'x')
    await press('Submit')
    await screen.findByRole('cell', { name: 'bounce-x' })
    expect(sent('PUT /mail/11003/rules/81')).toEqual([{ type: 'startswith', data: 'bounce-x' }])
  })

  it('keeps the form open while a rule is being saved', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true })
    await openScreen('/mail/11003/deny_rules')
    await press('Add New')
    await userEvent.click(screen.getByLabelText(/^Sender Domain/))
    await type(/^Data/, 'spam.example')
    tellProvider('slow', '/rules')
    await press('Submit')
    await press('Cancel')
    await press('X')
    screen.getByRole('dialog')
    tellProvider('normal')
    await vi.advanceTimersByTimeAsync(3000)
    vi.useRealTimers()
    await screen.findByRole('cell', { name: 'spam.example' })
    expect(screen.queryByRole('dialog')).toBeNull()
  })

  it('reports an unknown outcome, not a refusal, if a deletion ends in a server error', async () => {
    await openScreen('/mail/11003/deny_rules')
    await press('Delete')
    tellProvider('fail', '/rules/81')
    await userEvent.click(within(await screen.findByRole('dialog')).getByRole('button', { name: 'Delete' }))
    await screen.findByText(/can't tell whether this went through/)
    await screen.findByRole('cell', { name: 'bounce-' })
  })
})

describe('a relay', () => {
  it("saves its comment and resets its password on the provider's panel, without the session header", async () => {
    const router = await openScreen('/mail')
    await follow('mb11003')
    await press('Update Comment')
    await userEvent.type(await screen.findByRole('textbox', { name: 'Comment:' }), 'For the shop')
    await press('Save')
    await dialog('Comment updated successfully.')
    await press('Yes')
    await screen.findByText('For the shop')

    await follow('Reset Password')
    await dialog('Are you sure want to reset the password?')
    await press('Yes')
    await dialog(/The password has been reset/)
    await press('Yes')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/mail/11003'))
    const atPanel = requests.filter(({ method, address }) =>
      ['POST /mail/11003', 'GET /mail/11003/reset_password'].includes(`${method} ${address}`),
    )
    expect(atPanel.map(({ body, headers }) => [body, headers.get('sessionid')])).toEqual([
      [{ comment: 'For the shop' }, null],
      [undefined, null],
    ])
  })

  it('shows the new password after a reset', async () => {
    await openScreen('/mail/11003')
    await screen.findByText('Connection Info')
    changeAnswer('/apiv2/mail/11003', answer => ({
      ...answer,
      extraInfoTables: { mail: { rows: [{ desc: 'Password', value: 'the new one' }] } },
    }))
    await follow('Reset Password')
    await press('Yes')
    await dialog(/The password has been reset/)
    await press('Yes')
    await screen.findByText('the new one')
  })

  it('is ordered after a validation, which the request marks with "validateOnly"', async () => {
    const router = await openScreen('/mail/order')
    await press('Continue')
    await userEvent.click(await screen.findByRole('checkbox'))
    await press('Place Order')
    await waitFor(() => expect(router.currentRoute.value.path).toMatch(/^\/cart\/\d+$/))
    const order = { serviceType: 1101, coupon: '' }
    expect(sent('PUT /mail/order')).toEqual([{ ...order, validateOnly: true }])
    expect(sent('POST /mail/order')).toEqual([{ ...order, validateOnly: false }])
  })
})
