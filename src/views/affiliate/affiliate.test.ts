import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { fileNameOf } from '@/core/api/fetchFile'
import { readAnswer } from '@/core/api/readAs'
import { accountOf } from '#fake-provider/records/account'
import { addVisit, hostileText, signupsOf, visitsOf } from '#fake-provider/records/affiliate'
import { openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, requests, sent, tellProvider } from '#tests/provider'
import { affiliateLink } from './affiliateLink'
import { salesGraph, trafficGraph } from './graphs'

const site = 'https://www.halvex.example'
const type = async (label: string | RegExp, text: string) => {
  const field = await screen.findByLabelText(label)
  await userEvent.clear(field)
  if (text) await userEvent.type(field, text)
}
const dialog = (text: string | RegExp) => screen.findByText(text, { selector: 'dialog *' })
const reopen = (path: string) => openScreen(path, { as: null })

/** Records the copied texts and the messages of `alert`. */
function watchClipboard() {
  const copied: string[] = []
  userEvent.setup()
  vi.spyOn(navigator.clipboard, 'writeText').mockImplementation(text =>
    Promise.resolve(void copied.push(text)),
  )
  const told = vi.spyOn(window, 'alert').mockImplementation(() => undefined)
  return { copied, told }
}

describe('affiliate home', () => {
  it('shows the tracking link and the earnings, and links to every screen', async () => {
    const { copied } = watchClipboard()
    const session = signInAs('kim')
    const paid = signupsOf(session).filter(({ status }) => status === 'paid').length
    const router = await reopen('/affiliate')
    await screen.findByText(`$${(paid * 100).toLocaleString('en')}.00`)
    await press('Copy')
    await screen.findByText('Copied to clipboard.')
    expect(copied).toEqual([`${site}/r/1001`])

    const links = within(screen.getByRole('navigation', { name: 'Links' })).getAllByRole('link')
    const headings: string[] = []
    for (const link of links) {
      await router.push(link.getAttribute('href')!)
      headings.push((await screen.findByRole('heading', { level: 1, name: / - / })).textContent)
      await router.push('/affiliate')
      await screen.findByRole('heading', { level: 1, name: 'Affiliate System' })
    }
    expect(headings.map(heading => heading.split(' - ')[1])).toEqual([
      ...['Affiliate Signups', 'Sales Graph', 'Traffic Graph', 'Banners', 'Dock Setup', 'Payment Setup'],
      ...['Rich Report', 'Latest Web Traffic', 'Status', 'FAQ', 'Tos'],
    ])
    expect(requests.map(({ address }) => address)).toContain('/affiliate/traffic_graph?days=180')
  })
})

it('shows no total when the amount of a paid signup is missing', async () => {
  changeAnswer('/affiliate/signups', () => [{ status: 'paid', paidAmount: 100 }, { status: 'paid' }])
  await openScreen('/affiliate')
  await waitFor(() => expect(screen.getAllByRole('link', { name: 'Affiliate Signups' })).toHaveLength(2))
  expect(screen.queryByText('Paid Amount')).toBeNull()
})

describe('tracking links', () => {
  it.each([
    [{}, '/r/7'],
    [{ sid: 'a' }, '/r/7?sid=a'],
    [{ page: 'vps' }, '/vps?id=7'],
    [{ page: 'webhosting', sid: 'a' }, '/webhosting?id=7&sid=a'],
    [{ url: '' }, '/r/7?url='],
    [{ page: 'custom', sid: 'a', url: 'b' }, '/r/7?sid=a&url=b'],
  ])('with %j lead to %s', (parts, path) => expect(affiliateLink(7, parts)).toBe(site + path))

  it('can be copied once the account has loaded', async () => {
    const { copied, told } = watchClipboard()
    tellProvider('fail', '/account')
    await openScreen('/affiliate/banners')
    await screen.findByText('Your account could not be loaded.')
    expect(screen.queryByRole('button', { name: /^Copy/ })).toBeNull()
    tellProvider('normal')
    await press('Try again')
    const buttons = await screen.findAllByRole('button', { name: 'Copy Link to Clipboard' })
    for (const button of buttons) await userEvent.click(button)
    expect(copied).toEqual([
      `${site}/r/1001`,
      `${site}/vps?id=1001`,
      `${site}/webhosting?id=1001`,
      `${site}/r/1001?url=${site}/blog/`,
      `${site}/vps?id=1001&sid=Mailing-List`,
    ])
    expect(told).toHaveBeenLastCalledWith('Link is copied.')
  })
})

describe('banner', () => {
  const code = async () => (await screen.findByLabelText<HTMLTextAreaElement>('HTML Code')).value
  const markup = (link: string, image: string) =>
    `<a href="${site}${link}"><img src="${site}/logos/${image}" alt="Halvex Web Hosting and VPS"></a>`

  it('offers HTML with the keyword and the landing page', async () => {
    const { copied, told } = watchClipboard()
    const router = await openScreen('/affiliate/banners')
    await userEvent.click((await screen.findAllByRole('link', { name: 'Halvex Web Hosting and VPS' }))[0]!)
    await screen.findByText('728 x 90')
    expect(await code()).toBe(markup('/r/1001', 'halvex-leaderboard.svg'))

    await type('SID', 'Home Page')
    await userEvent.selectOptions(screen.getByLabelText('Landing Page URL'), 'VPS Page')
    expect(await code()).toBe(markup('/vps?id=1001&sid=Home%20Page', 'halvex-leaderboard.svg'))
    await userEvent.selectOptions(screen.getByLabelText('Landing Page URL'), 'Custom URL')
    await type('Custom URL', `${site}/a"b`)
    await press('Copy Code')
    const url = 'https%3A%2F%2Fwww.halvex.example%2Fa%22b'
    expect(copied).toEqual([markup(`/r/1001?sid=Home%20Page&url=${url}`, 'halvex-leaderboard.svg')])
    expect(told).toHaveBeenCalledWith('HTML Code copied.')
    expect(router.currentRoute.value.fullPath).toBe('/affiliate/banners/halvex-leaderboard.svg?w=728&h=90')
  })

  it.each([
    [77, 77],
    [0, 1001],
    [undefined, 1001],
  ])('credits its sales to the customer when the account has the custid %j', async (custid, id) => {
    changeAnswer('/account', account => ({ ...account, custid }))
    await openScreen('/affiliate/banners/a.svg')
    expect(await code()).toBe(markup(`/r/${id}`, 'a.svg'))
  })

  it('encodes a malicious image name in its HTML', async () => {
    await openScreen(`/affiliate/banners/${encodeURIComponent('x"><script>')}`)
    expect(await code()).toBe(markup('/r/1001', 'x%22%3E%3Cscript%3E'))
  })
})

describe('signups', () => {
  it.each([200, 403, 404])(
    'shows no counts when the provider refuses to list them (%i), but an error when it fails',
    async status => {
      tellProvider('fail', '/affiliate/signups')
      const router = await openScreen('/affiliate/signups')
      await screen.findByRole('alert')
      tellProvider('refuse', '/affiliate/signups')
      const { fetch } = provider
      const refuse = () => Promise.resolve(new Response('No', { status }))
      if (status !== 200)
        provider.fetch = request => (request.url.endsWith('/signups') ? refuse() : fetch(request))
      await press('Try again')
      expect(await screen.findAllByRole('table')).toHaveLength(4)
      expect(screen.queryByText('No records found')).toBeNull()
      expect(screen.queryByRole('alert')).toBeNull()
      expect(router.currentRoute.value.path).toBe('/affiliate/signups')
    },
  )

  it('redirects to the sign-in screen when the session has expired', async () => {
    const router = await openScreen('/affiliate/status')
    await screen.findByRole('heading', { level: 1, name: /Status/ })
    provider.sessions.clear()
    await router.push('/affiliate/signups')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/login'))
  })

  it("lists signups by status, and shows visitors' input as plain text", async () => {
    const signups = signupsOf(signInAs('kim'))
    await reopen('/affiliate/signups')
    const table = async (name: string) => {
      const heading = await screen.findByRole('heading', { name, level: 2 })
      return within(heading.closest('section')!)
    }
    const count = (...wanted: string[]) => signups.filter(({ status }) => wanted.includes(status)).length
    await (await table('Default')).findByText(hostileText)
    ;(await table('Pending')).getByText(`${count('pending')} record(s) found`)
    ;(await table('Paid')).getByText(`${count('paid')} record(s) found`)
    const failed = await table('Failed')
    failed.getByText(`${count('failed', 'rejected', 'locked')} record(s) found`)
    expect(failed.getAllByText('The details match those of another account.').length).toBeGreaterThan(0)

    const exports = screen.getAllByRole('link', { name: 'CSV' }).map(link => link.getAttribute('href'))
    expect(exports).toEqual(['all', 'default'].map(status => `/affiliate/download/csv/${status}`))
    await userEvent.click(screen.getByRole('link', { name: 'Paid' }))
    expect(document.activeElement?.textContent.trim()).toBe('Paid')
  })
})

describe('export', () => {
  /** Records the names of downloaded files. */
  function watchDownloads() {
    const saved: string[] = []
    Object.assign(URL, { createObjectURL: () => 'blob:x', revokeObjectURL: () => undefined })
    vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
      saved.push(this.download)
    })
    return saved
  }
  const download = () => requests.find(({ address }) => address.startsWith('/affiliate/download'))

  it('opens the signups and downloads the file there', async () => {
    const saved = watchDownloads()
    const router = await openScreen('/affiliate')
    const csv = await screen.findByRole('link', { name: 'CSV' })
    let release = () => {}
    const { fetch } = provider
    provider.fetch = async request => {
      if (request.url.includes('/download')) await new Promise<void>(resolve => (release = resolve))
      return fetch(request)
    }
    await userEvent.click(csv)
    await screen.findByRole('heading', { level: 1, name: /Signups/ })
    await dialog('Please wait!')
    release()
    await waitFor(() => expect(saved).toEqual([expect.stringMatching(/^affiliates-all-.*\.csv$/)]))
    expect(router.currentRoute.value.path).toBe('/affiliate/signups')
    expect(download()?.address).toBe('/affiliate/download?st=all&ex=csv')
    expect(download()?.headers.get('sessionid')).toMatch(/^session-/)
  })

  it('reports a refusal without saving a file or signing the customer out', async () => {
    const saved = watchDownloads()
    const router = await openScreen(`/affiliate/download/${encodeURIComponent('a&st=b')}/paid`)
    await dialog('Could not download the file.')
    expect(download()?.address).toBe('/affiliate/download?st=paid&ex=a%26st%3Db')
    expect(saved).toEqual([])
    expect(router.currentRoute.value.path).toBe('/affiliate/signups')
  })

  it.each(['refuse', 'page'] as const)('saves nothing if the answer is not a file: %s', async behaviour => {
    const saved = watchDownloads()
    tellProvider(behaviour, '/download')
    await openScreen('/affiliate/download/xlsx/all')
    await dialog('Could not download the file.')
    expect(saved).toEqual([])
  })

  it.each([
    ['attachment; filename="a b.xlsx"; size=3', 'a b.xlsx'],
    ['attachment; filename=report.pdf; size=3', 'report.pdf'],
    ['attachment; filename=""', undefined],
    ["attachment; filename*=UTF-8''x.csv", undefined],
    [null, undefined],
  ])('reads the file name from %s: %s', (header, name) => expect(fileNameOf(header)).toBe(name))
})

describe('affiliate settings', () => {
  it('keeps a refused landing page in the form, and reopens with the saved one', async () => {
    await openScreen('/affiliate/dock_setup')
    await type(/^Coupon Name/, 'TENOFF')
    await type(/^Title/, 'Hosting by Kim')
    await type(/^Description/, 'One penny!')
    await press('Update')
    await dialog('Got error The coupon name TENOFF is taken.')
    await press('OK')
    await type(/^Coupon Name/, 'KIM1')
    await press('Update')
    await dialog('Success, your landing page is updated.')
    expect(sent('POST /affiliate/dock_setup').at(-1)).toEqual({
      coupon: 'KIM1',
      title: 'Hosting by Kim',
      description: 'One penny!',
    })
    await press('OK')

    await userEvent.click(screen.getByRole('link', { name: 'Back' }))
    await userEvent.click(await screen.findByRole('link', { name: 'Setup Landing Page & Coupons' }))
    expect(await screen.findByLabelText(/^Coupon Name/)).toHaveProperty('value', 'KIM1')
    expect(screen.getByLabelText(/^Title/)).toHaveProperty('value', 'Hosting by Kim')
    expect(screen.getByRole('link', { name: 'View Landing Page' })).toHaveProperty(
      'href',
      `${site}/dock/vps-1001.html`,
    )
  })

  it('shows why a payout method is refused, and says so when the outcome is unknown', async () => {
    accountOf(signInAs('kim')).data.affiliate_payment_method = 'cheque'
    await reopen('/affiliate/payment_setup')
    await type('PayPal Email', 'kim')
    expect(screen.getAllByRole('radio').filter(radio => (radio as HTMLInputElement).checked)).toEqual([])
    tellProvider('fail', '/payment_setup')
    await press('Submit')
    await dialog(/We can't tell whether this was saved/)
    await press('OK')

    tellProvider('normal')
    await userEvent.click(screen.getByLabelText('Send Payments to PayPal'))
    await press('Submit')
    await dialog('Got error Please enter the e-mail address of your PayPal account.')
    await press('OK')
    await userEvent.click(screen.getByLabelText(/^Create a PrePay/))
    await press('Submit')
    await dialog('Success, your payment method is saved.')
    expect(sent('POST /affiliate/payment_setup')).toEqual(
      ['cheque', 'paypal', 'prepay'].map(method => ({
        affiliate_payment_method: method,
        affiliate_paypal: 'kim',
      })),
    )
  })
})

it('updates a reopened payout form when an earlier save finishes late', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const router = await openScreen('/affiliate/payment_setup')
  await userEvent.click(await screen.findByLabelText('Send Payments to PayPal'))
  await type('PayPal Email', 'kim@sample.example')
  tellProvider('slow', '/payment_setup')
  await press('Submit')
  await router.push('/affiliate')
  await router.push('/affiliate/payment_setup')
  expect(await screen.findByLabelText('Not Set.')).toHaveProperty('checked', true)
  await vi.advanceTimersByTimeAsync(4000)
  vi.useRealTimers()
  await dialog(/^Success/)
  expect(screen.getByLabelText('Send Payments to PayPal')).toHaveProperty('checked', true)
  expect(screen.getByLabelText('PayPal Email')).toHaveProperty('value', 'kim@sample.example')
})

it('reopens the payout form with the saved method even if the answer to the save was lost', async () => {
  const router = await openScreen('/affiliate/payment_setup')
  await userEvent.click(await screen.findByLabelText(/^Create a PrePay/))
  tellProvider('lost', '/payment_setup')
  await press('Submit')
  await dialog(/We can't tell whether this was saved/)
  await press('OK')
  await router.push('/affiliate')
  await router.push('/affiliate/payment_setup')
  expect(await screen.findByLabelText(/^Create a PrePay/)).toHaveProperty('checked', true)
})

it.each([
  [[], 'Success'],
  [{ success: true, message: 'Saved.' }, 'Success'],
  [{ status: 'failed', text: 'No such account.' }, 'Got error No such account.'],
])('shows the answer %j to a save as "%s"', async (answer, told) => {
  changeAnswer('/payment_setup', () => answer)
  await openScreen('/affiliate/payment_setup')
  await press('Submit')
  await dialog(told)
})

describe('reports', () => {
  it("shows the provider's HTML without anything that could run", async () => {
    tellProvider('refuse', '/rich_report')
    await openScreen('/affiliate/rich_report')
    await dialog('Got error This is not possible now.')
    await press('OK')
    tellProvider('normal')
    await press('Try again')
    await screen.findByRole('cell', { name: 'Mailing-List' })
    // One of the keywords is an image with an `onerror` handler.
    expect(document.querySelector('.safe-markup :is([onerror], [src])')).toBeNull()
  })

  it("links visitors' URLs only if they are http(s) and do not act by themselves", async () => {
    const visits = visitsOf(signInAs('kim'))
    addVisit(visits, 'https://www.halvex.example/', `${location.origin}/logout`)
    await reopen('/affiliate/web_traffic')
    await screen.findByText('javascript:document.title="attacked"')
    screen.getByText(hostileText)
    const addresses = visits.flatMap(visit => [visit.traffic_url, visit.traffic_referer])
    expect(
      within(screen.getByRole('table'))
        .getAllByRole('link')
        .map(link => link.textContent),
    ).toEqual(addresses.filter(address => /^https?:(?!.*logout)/i.test(address)))
    expect(screen.getAllByRole('row')).toHaveLength(1 + addresses.length - 2)
  })
})

describe('graphs', () => {
  it('shows the selected period, also as a table', async () => {
    await openScreen('/affiliate/sales_graph')
    const figures = async () => within(await screen.findByRole('table')).getAllByRole('rowheader')
    const year = (await figures())[0]?.textContent
    await userEvent.selectOptions(screen.getByLabelText(/^Select/), 'Last 30 days')
    await waitFor(async () => expect((await figures())[0]?.textContent).not.toBe(year))
    const asked = requests.map(({ address }) => address).filter(address => address.includes('_graph'))
    expect(asked).toEqual(['/affiliate/sales_graph?days=365', '/affiliate/sales_graph?days=30'])
  })

  it('matches the values of every status to the dates of "default" by position', () => {
    const sales = {
      default: { jan: 1, feb: null, mar: '', apr: '2' },
      paid: { may: 3 },
      failed: [],
      locked: null,
    }
    const graph = readAnswer(salesGraph, sales)
    expect(graph.labels).toEqual(['jan', 'feb', 'mar', 'apr'])
    expect(graph.lines.map(({ label, values }) => [label, values])).toEqual([
      ['default', [1, 0, 0, 2]],
      ['paid', [3]],
      ['failed', []],
      ['locked', []],
    ])
    expect(readAnswer(trafficGraph, [])).toMatchObject({
      labels: [],
      lines: [{ label: 'Website Traffic', values: [] }],
    })
    expect(() => readAnswer(trafficGraph, { text: 'Down' })).toThrow()
  })
})

it('opens one FAQ answer at a time, with links to other screens', async () => {
  const router = await openScreen('/affiliate/faq')
  const questions = await screen.findAllByRole('button', { name: /^\d+\. / })
  expect(questions).toHaveLength(13)
  await userEvent.click(questions[10]!)
  expect(questions.map(question => question.getAttribute('aria-expanded')).indexOf('true')).toBe(10)
  await userEvent.click(screen.getByRole('link', { name: 'Terms of Service' }))
  await waitFor(() => expect(router.currentRoute.value.path).toBe('/affiliate/tos'))
})
