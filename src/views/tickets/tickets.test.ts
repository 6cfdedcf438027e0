import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ticketsOf, type TicketRecord } from '#fake-provider/records/tickets'
import { openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, sent, tellProvider } from '#tests/provider'

const follow = async (name: string | RegExp) => userEvent.click(await screen.findByRole('link', { name }))
const type = async (label: string | RegExp, text: string) =>
  userEvent.type(await screen.findByLabelText(label), text)
const fill = async (label: string | RegExp, text: string) => {
  await userEvent.clear(await screen.findByLabelText(label))
  await userEvent.paste(text)
}
const dialog = async (text: string | RegExp) => within(await screen.findByRole('dialog')).findByText(text)
const asked = () =>
  requests.flatMap(({ method, address }) => (/^\/tickets/.test(address) ? [`${method} ${address}`] : []))

/** Delays the next response until the returned function is called. With `isHeard: false`, the request waits as well. */
function holdAnswer({ isHeard = true } = {}) {
  const { fetch } = provider
  let deliver = () => {}
  const delivery = new Promise<void>(resolve => (deliver = resolve))
  vi.spyOn(provider, 'fetch').mockImplementationOnce(async request => {
    if (!isHeard) await delivery
    const answer = await fetch(request)
    await delivery
    return answer
  })
  return async () => {
    deliver()
    await new Promise(resolve => setTimeout(resolve))
  }
}

/** Opens Kim's first ticket, after changing its record for the test. */
async function openTicket(change: (record: TicketRecord) => void = () => undefined) {
  const record = ticketsOf(signInAs('kim'))[0]!
  change(record)
  const address = `/tickets/${record.ticket.ticketmaskid}`
  const router = await openScreen(address, { as: null })
  return { record, address, router }
}

beforeEach(() => sessionStorage.clear())

describe('ticket list', () => {
  it('follows the URL, with one request for each change', async () => {
    const router = await openScreen('/tickets')
    await screen.findByRole('heading', { name: 'All Tickets – Last 30 Days' })
    await follow(/On Hold/)
    await screen.findByRole('heading', { name: 'On Hold – Last 30 Days' })
    await router.push('/tickets?view=On+Hold&page=2')
    await userEvent.selectOptions(screen.getByLabelText('Filter by Age'), 'Last 90 Days')
    await screen.findByRole('heading', { name: 'On Hold – Last 90 Days' })
    expect(router.currentRoute.value.query).toEqual({ view: 'On Hold', period: '90' })
    await follow('All Tickets')
    await screen.findByRole('heading', { name: 'All Tickets – Last 90 Days' })
    await follow(/Invoice for my accountant/)
    await screen.findByText('This is my address. Thank you!')
    expect(asked()).toEqual([
      'GET /tickets?page=1&period=30',
      'GET /tickets?view=On+Hold&page=1&limit=50&period=30',
      'GET /tickets?view=On+Hold&page=2&limit=50&period=30',
      'GET /tickets?view=On+Hold&page=1&limit=50&period=90',
      'GET /tickets?page=1&limit=50&period=90',
      'GET /tickets/HVX-198-10455',
    ])
  })

  it('pages through hundreds of tickets', async () => {
    await openScreen('/tickets?period=all')
    await follow('9')
    await waitFor(() => expect(screen.getByText('9').parentElement?.className).toContain('active'))
    expect(within(screen.getByRole('table')).getAllByRole('row')).toHaveLength(5)
  })

  it('ignores a stale response after the filter has changed', async () => {
    const router = await openScreen('/tickets')
    await screen.findByRole('heading', { name: /All Tickets/ })
    const deliver = holdAnswer()
    await router.push('/tickets?view=Closed')
    await router.push('/tickets?view=On+Hold')
    await screen.findByRole('heading', { name: /On Hold/ })
    await deliver()
    expect(screen.queryByText('Reverse DNS for mail')).toBeNull()
  })

  it.each([
    ['fail', 'new', 'No tickets found!'],
    ['nulls', 'kim', /Invoice for my accountant/],
  ] as const)('shows an error instead of an empty list (%s)', async (form, as, found) => {
    tellProvider(form, '/tickets')
    await openScreen('/tickets', { as })
    await screen.findByText('Failed to load tickets')
    expect(screen.queryByText('No tickets found!')).toBeNull()
    tellProvider('normal')
    await press('Try again')
    await screen.findByText(found)
  })

  it('omits missing fields of a ticket', async () => {
    tellProvider('gaps', '/tickets')
    await openScreen('/tickets')
    const row = (await screen.findByText('HVX-204-88121')).closest('tr')!
    expect(row.textContent).toMatch(/^\s*HVX-204-88121\s*Halvex Support\s*$/)
  })

  it('finds old tickets by id and subject', async () => {
    const router = await openScreen('/tickets')
    await press('Search')
    await type('Search by TicketID / Subject', 'a/9%{Enter}')
    await screen.findByText('No ticket matches your search.')
    await fill('Search by TicketID / Subject', '59-58941')
    await press('Search')
    await follow(/HVX-159-58941/)
    await screen.findByRole('heading', { name: 'Ticket HVX-159-58941' })
    expect(router.currentRoute.value.path).toBe('/tickets/HVX-159-58941')
    expect(asked().slice(1, 3)).toEqual(['GET /tickets/search/a%2F9%25', 'GET /tickets/search/59-58941'])
  })
})

describe('ticket page', () => {
  it('removes scripts and forms from the HTML of a post', async () => {
    await openTicket(({ posts }) => {
      posts[0]!.contents = `<p>Hello</p><img src="x" onerror="alert(1)"><form action="https://evil.example">
<input type="password"></form><b data-toggle="tooltip" title="x">there</b>
<pre><code class="language-php">echo '&lt;img src=x onerror=alert(1)&gt;';<script>alert(1)</script></code></pre>`
    })
    const post = (await screen.findByText('Hello')).closest('article')!
    await waitFor(() => expect(post.querySelector('.hljs-string')?.textContent).toContain('<img'))
    expect(post.querySelectorAll('[onerror], form, input, script, [data-toggle], code img')).toHaveLength(0)
  })

  it('shows a ticket and its posts even if some fields are missing or unknown', async () => {
    await openTicket(({ ticket, posts }) => {
      Object.assign(ticket, { subject: null, created: null })
      Object.assign(posts[0]!, { kind: 'Staff', created: null, rating: 'great' })
    })
    await screen.findByText(/What do I have to do/)
    await screen.findByText(/If it does not answer then/)
    await screen.findByText('User liked your reply')
    expect(document.querySelector('main')!.textContent).not.toMatch(/Invalid|NaN|undefined|tickets\./)
  })

  it('sends no request if the id in the URL contains a path', async () => {
    await openScreen('/tickets/..%2Fvps%2F12%2Fcancel')
    await screen.findByText(/could not answer/)
    expect(asked()).toEqual([])
    expect(screen.queryByLabelText('Reply Content')).toBeNull()
    expect(screen.queryByLabelText(/Allow Halvex/)).toBeNull()
  })

  it('posts a reply with a file, and keeps the text until the provider has accepted it', async () => {
    const { address, record, router } = await openTicket()
    const reply = async () => (await screen.findByLabelText('Reply Content')) as HTMLTextAreaElement
    await fill('Reply Content', 'It works. Thank you!')
    await router.push('/tickets/HVX-198-10455')
    await screen.findByText('This is my address. Thank you!')
    expect((await reply()).value).toBe('')
    await router.push(address)
    expect((await reply()).value).toBe('It works. Thank you!')

    record.ticket.ticketstatustitle = 'Closed'
    await press('Post Reply')
    await dialog('This ticket is closed. Please open a new one.')
    await press('OK')
    tellProvider('fail', address)
    await press('Post Reply')
    await dialog(/We can't tell whether this went through/)
    await press('OK')
    expect((await reply()).value).toBe('It works. Thank you!')

    tellProvider('normal')
    record.ticket.ticketstatustitle = 'Open'
    const file = new File(['all fine'], 'log.txt', { type: 'text/plain' })
    await userEvent.upload(screen.getByLabelText('Attach Media'), file)
    await screen.findByText('log.txt')
    await press('Post Reply')
    await dialog('Your reply has been posted. We will answer soon.')
    await screen.findByText('It works. Thank you!', { selector: 'article *' })
    expect((await reply()).value).toBe('')
    expect(screen.getByLabelText('Attach Media')).toHaveProperty('files.length', 0)
    expect(screen.queryByRole('button', { name: 'Remove' })).toBeNull()
    expect(sent(`POST ${address}`).at(-1)).toEqual({
      body: 'It works. Thank you!',
      attachments: [{ name: 'log.txt', content: btoa('all fine'), type: 'text/plain' }],
    })
  })

  it('prevents a second submission if the customer leaves and returns while a reply is being sent', async () => {
    const { address, router } = await openTicket()
    await fill('Reply Content', 'It works.')
    const deliver = holdAnswer()
    await press('Post Reply')
    await router.push('/tickets/HVX-198-10455')
    await screen.findByText('This is my address. Thank you!')
    await router.push(address)
    expect(await screen.findByRole('button', { name: 'Post Reply' })).toHaveProperty('disabled', true)
    await deliver()
    await dialog('Reply Posted')
    expect(screen.getByLabelText('Reply Content')).toHaveProperty('value', '')
    expect(JSON.stringify(sessionStorage)).not.toContain('It works.')
  })

  it.each([
    [' ', true],
    ['word '.repeat(500), false],
    ['word '.repeat(501), true],
  ])('accepts replies of 1 to 500 words (%#)', async (text, isRefused) => {
    await openTicket()
    await fill('Reply Content', text)
    expect(screen.getByRole('button', { name: 'Post Reply' })).toHaveProperty('disabled', isRefused)
  })

  it('closes the ticket after a confirmation', async () => {
    const { address } = await openTicket()
    await press('Close Ticket')
    await press('Cancel')
    expect(sent(`DELETE ${address}`)).toEqual([])

    tellProvider('error', address)
    await press('Close Ticket')
    await press('Yes, close it!')
    await dialog('This is not possible now.')
    expect(screen.queryByText('Ticket Closed')).toBeNull()
    await press('OK')

    tellProvider('normal')
    await press('Close Ticket')
    await press('Yes, close it!')
    await dialog('Your ticket has been closed.')
    await screen.findByText(/This ticket is closed, so replies are disabled/)
    expect(screen.queryByLabelText('Reply Content')).toBeNull()
  })

  it('warns that mail to the customer has been disabled', async () => {
    await openTicket(record => (record.suppressed_email = 'old@example.com'))
    await screen.findByText(/Your email \(old@example.com\) has been disabled/)
  })
})

describe('server access', () => {
  const store = (fields: Record<number, string>) => (record: TicketRecord) => {
    for (const [number, fieldvalue] of Object.entries(fields))
      record.custom_values[Number(number)] = { fieldvalue }
  }
  const stored = { 5: '192.0.2.1', 6: 'r00t!', 7: 'x', 8: 'ops', 9: 'sud0!', 10: '2222', 11: 'y' }

  it('shows and updates the stored settings, and deletes them when consent is withdrawn', async () => {
    const { address, router } = await openTicket(store(stored))
    await fill('SSH Port', '22')
    await press('Update')
    await dialog('The access to your server has been saved.')
    await press('OK')
    await userEvent.click(screen.getByLabelText(/Root Restricted/))
    await press('Update')
    await press('OK')
    await userEvent.click(screen.getByLabelText(/Allow Halvex/))
    await press('Update')
    await press('OK')

    const kept = { server_access: 'y', ip: '192.0.2.1', root_pass: 'r00t!' }
    const none = { ip: '', root_pass: '', is_root: 'n', sudo_user: '', sudo_pass: '', port_no: '' }
    expect(sent(`PUT ${address}`)).toEqual([
      { ...kept, is_root: 'y', sudo_user: 'ops', sudo_pass: 'sud0!', port_no: '22' },
      { ...kept, is_root: 'n', sudo_user: 'ops', sudo_pass: '', port_no: '22' },
      { server_access: 'n', ...none },
    ])
    await userEvent.click(screen.getByLabelText(/Allow Halvex/))
    expect(screen.getByLabelText('Root Password')).toMatchObject({ value: '', type: 'password' })
    await router.push('/tickets/HVX-198-10455')
    await screen.findByText('This is my address. Thank you!')
    expect(screen.getByLabelText(/Allow Halvex/)).toHaveProperty('checked', false)

    const log = JSON.stringify([vi.mocked(console.info).mock.calls, vi.mocked(console.warn).mock.calls])
    expect(log + JSON.stringify([localStorage, sessionStorage])).not.toMatch(/r00t!|sud0!/)
  })

  it.each(['Y', 'yes', ''])('treats "%s" as no consent, and keeps the stored settings', async value => {
    const { address } = await openTicket(store({ ...stored, 11: value }))
    const consent = await screen.findByLabelText(/Allow Halvex/)
    expect(consent).toHaveProperty('checked', false)
    await press('Update')
    await press('OK')
    await userEvent.click(consent)
    await fill('Root Password', 'typed')
    await userEvent.click(consent)
    await press('Update')
    await press('OK')
    const kept = { server_access: 'n', ip: '192.0.2.1', is_root: 'y', sudo_user: 'ops', sudo_pass: 'sud0!' }
    expect(sent(`PUT ${address}`)).toEqual([
      { ...kept, root_pass: 'r00t!', port_no: '2222' },
      { ...kept, root_pass: '', port_no: '2222' },
    ])
    await userEvent.click(consent)
    expect(screen.getByLabelText('Root Password')).toHaveProperty('value', '')
  })

  it.each([null, { fieldvalue: null }])('is withdrawn if the provider returns %j', async withdrawn => {
    await openTicket(store(stored))
    const consent = await screen.findByLabelText(/Allow Halvex/)
    expect(consent).toHaveProperty('checked', true)
    changeAnswer('/tickets/', ({ custom_values, ...answer }) => ({
      ...answer,
      custom_values: { ...(custom_values as object), 11: withdrawn },
    }))
    await press('Refresh')
    await waitFor(() => expect(consent).toHaveProperty('checked', false))
  })

  it('stays withdrawn when a response from before the change arrives', async () => {
    const { address } = await openTicket(store(stored))
    const consent = await screen.findByLabelText(/Allow Halvex/)
    const deliver = holdAnswer()
    await press('Refresh')
    await userEvent.click(consent)
    await press('Update')
    await press('OK')
    await deliver()
    await waitFor(() => expect(sent(`GET ${address}`)).toHaveLength(3))
    await waitFor(() =>
      expect(screen.getByRole('button', { name: 'Refresh' })).toHaveProperty('disabled', false),
    )
    expect(consent).toHaveProperty('checked', false)
  })

  it('stays withdrawn if the customer leaves and returns while it is being saved', async () => {
    const { address, router } = await openTicket(store(stored))
    await userEvent.click(await screen.findByLabelText(/Allow Halvex/))
    const deliver = holdAnswer({ isHeard: false })
    await press('Update')
    await router.push('/tickets/HVX-198-10455')
    await screen.findByText('This is my address. Thank you!')
    await router.push(address)
    const consent = await screen.findByLabelText(/Allow Halvex/)
    expect(screen.getByRole('button', { name: 'Update' })).toHaveProperty('disabled', true)
    await deliver()
    await waitFor(() => expect(consent).toHaveProperty('checked', false))
  })

  it('shows the stored settings again if the outcome of an update is unknown', async () => {
    const { address } = await openTicket(store(stored))
    const consent = await screen.findByLabelText(/Allow Halvex/)
    await userEvent.click(consent)
    vi.spyOn(provider, 'fetch').mockResolvedValueOnce(new Response('', { status: 502 }))
    await press('Update')
    await dialog(/can't tell whether this went through/)
    await waitFor(() => expect(consent).toHaveProperty('checked', true))
    expect(asked()).toEqual([`GET ${address}`, `PUT ${address}`, `GET ${address}`])
    expect(screen.getByLabelText('SSH Port')).toHaveProperty('value', '2222')
  })

  it('updates after a reply, except for fields that the customer has edited', async () => {
    const { record } = await openTicket(store(stored))
    await fill('Root Password', 'typed')
    store({ 6: 'other', 10: '2200' })(record)
    await fill('Reply Content', 'Hello')
    await press('Post Reply')
    await waitFor(() => expect(screen.getByLabelText('SSH Port')).toHaveProperty('value', '2200'))
    expect(screen.getByLabelText('Root Password')).toHaveProperty('value', 'typed')
  })
})

describe('new ticket', () => {
  const picture = new File(['pixels'], 'error.png', { type: 'image/png' })

  it('opens a ticket with an image and server access', async () => {
    const router = await openScreen('/tickets/new')
    await press('Submit')
    await screen.findByText('Please enter a short description about the issue.')
    await userEvent.click(await screen.findByLabelText('Product', { selector: 'input' }))
    await userEvent.click(await screen.findByText('VPS 15: db1.sample.example'))
    await fill('Subject', 'No answer')
    expect(sent('POST /tickets/new')).toEqual([])
    await fill('Description', 'My server <b>hangs</b>.')
    const upload = screen.getByLabelText('File Upload')
    await userEvent.upload(upload, new File(['%PDF'], 'a.pdf', { type: 'application/pdf' }), {
      applyAccept: false,
    })
    await press('Submit')
    expect(document.activeElement).toBe(upload)
    expect(sent('POST /tickets/new')).toEqual([])
    // A new image replaces one that is still being read.
    let readBigOne = () => {}
    vi.spyOn(FileReader.prototype, 'readAsDataURL').mockImplementationOnce(function (this: FileReader, file) {
      readBigOne = () => this.readAsDataURL(file)
    })
    await userEvent.upload(upload, new File(['big'], 'big.png', { type: 'image/png' }))
    await userEvent.upload(upload, picture)
    await screen.findByRole('img', { name: 'error.png' })
    readBigOne()
    await userEvent.click(screen.getByLabelText(/I allow Halvex/))
    await fill('Root Password', 'r00t!')

    await press('Submit')
    await dialog('Ticket Created')
    expect(router.currentRoute.value.path).toMatch(/^\/tickets\/HVX-300-\d+$/)
    await screen.findByText('My server <b>hangs</b>.')
    expect(sent('POST /tickets/new')).toEqual([
      {
        product: 'vps:15',
        subject: 'No answer',
        body: 'My server <b>hangs</b>.',
        server_access: 'y',
        root_pass: 'r00t!',
        ip: '192.0.2.44',
        sudo_user: '',
        sudo_pass: '',
        port_no: '',
        attachments: [{ name: 'error.png', content: btoa('pixels'), type: 'image/png' }],
      },
    ])
    expect(JSON.stringify(vi.mocked(console.info).mock.calls)).not.toContain('r00t!')
    await router.push('/tickets/new')
    expect(await screen.findByLabelText('Subject')).toHaveProperty('value', '')
  })

  it('does not navigate if the customer has left while the ticket was being sent', async () => {
    const router = await openScreen('/tickets/new')
    await fill('Subject', 'No answer')
    await fill('Description', 'My server hangs.')
    const deliver = holdAnswer({ isHeard: false })
    await press('Submit')
    await router.push('/tickets')
    await screen.findByText(/Invoice for my accountant/)
    await deliver()
    await dialog('Ticket Created')
    await screen.findByText('No answer')
    expect(router.currentRoute.value.path).toBe('/tickets')
    expect(JSON.stringify(sessionStorage)).not.toContain('No answer')
  })

  it('sends no credentials after consent is withdrawn, and keeps the form if the ticket is refused', async () => {
    await openScreen('/tickets/new')
    await fill('Subject', 'No answer')
    await fill('Description', 'My server hangs.')
    await userEvent.click(screen.getByLabelText(/I allow Halvex/))
    await fill('Root Password', 'r00t!')
    await userEvent.click(screen.getByLabelText(/I allow Halvex/))
    vi.spyOn(provider, 'fetch').mockResolvedValueOnce(Response.json({ text: 'Too many tickets.' }))
    await press('Submit')
    await dialog('Too many tickets.')
    expect(sent('POST /tickets/new')).toMatchObject([{ server_access: 'n', root_pass: '', ip: '' }])
    expect(screen.getByLabelText('Description')).toHaveProperty('value', 'My server hangs.')
    await userEvent.click(screen.getByLabelText(/I allow Halvex/))
    expect(screen.getByLabelText('Root Password')).toHaveProperty('value', '')
  })
})
