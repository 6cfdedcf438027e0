import { describe, expect, it } from 'vitest'
import { readAnswer, readAs } from '@/core/api/readAs'
import { alertList, alertTypes } from './alerts'
import { blockOf, type DelistEntry } from './delisting'
import { deliverabilityReport } from './deliverabilityReport'
import { explainDelivery } from './explainDelivery'
import { filtersOf, pageOf, searchQuery } from './logSearch'
import { mailMessage, outcomeOf } from './mailMessage'
import { slicesOf } from './mailStats'

describe("the log's URL", () => {
  it.each([
    [{}, 'page=1&limit=25'],
    [{ page: '3', subject: 'a & b', delivered: '0' }, 'page=3&limit=25&subject=a+%26+b&delivered=0'],
    [{ page: '-2', to: '', delivered: '' }, 'page=1&limit=25'],
    [{ page: 'x', user: 'kim', mailid: '7', endDate: 'today' }, 'page=1&limit=25&endDate=today'],
    [{ to: ['a@b.example', 'c@d.example'], from: null }, 'page=1&limit=25&to=a%40b.example'],
  ])('%j requests %s', (query, asked) => expect(searchQuery(filtersOf(query), pageOf(query), 25)).toBe(asked))
})

describe('the delivery status', () => {
  it.each([
    [null, 'New'],
    [0, 'Failed'],
    [1, 'Success'],
    [2, 'Deferred'],
    ['1', 'Success'],
    [3, '3'],
  ])('%j has the label %s', (delivered, label) =>
    expect(outcomeOf(readAs(mailMessage, { id: 1, delivered }).delivered).label).toBe(label),
  )

  it.each<[string, string, RegExp]>([
    ['1', '250 2.0.0 Ok', /has taken/],
    ['new', '', /about to deliver/],
    ['0', '550 5.1.1 User unknown', /does not exist.*typing error/],
    ['0', '550 No such user here', /does not exist/],
    ['0', '556 5.1.10 Null MX', /domain does not exist or takes no mail/],
    ['0', '552 5.3.4 Too big', /too large.*smaller/],
    ['0', '550 5.7.26 DMARC', /comes from you.*SPF/],
    ['0', '554 5.7.1 Looks like spam', /unwanted/],
    ['0', '554 5.7.1 Client host [104.5.1.1] blocked', /unwanted/],
    ['0', '550 5.4.1 Recipient address rejected: Access denied', /does not exist/],
    ['0', '554 Sender blocked', /sender was blocked/],
    ['0', '450 4.1.8 Sender address rejected: Domain not found', /not know the sender's address/],
    ['0', '550 Sender denied', /not know the sender's address/],
    ['0', '599 Nope', /refused.*answer says why/],
    ['2', '452 4.2.2 Over quota', /mailbox is full.*tries again by itself/],
    ['2', '451 4.7.1 Greylisted', /wait.*tries again by itself/],
    ['2', '', /not take the message yet.*tries again/],
  ])('%j is explained for the response "%s"', (delivered, answer, words) => {
    const [code = '', ...response] = answer.split(' ')
    expect(explainDelivery({ delivered, code, response: response.join(' ') })).toMatch(words)
  })
})

describe('a chart of addresses', () => {
  const volume = (entries: [string, number][]) => slicesOf(Object.fromEntries(entries))

  it('shows the nine busiest, and one slice for all others', () => {
    const counts = Array.from({ length: 12 }, (_, n): [string, number] => [`a${n}`, n + 1])
    expect(volume([...counts, ['', 99]]).map(({ label, value }) => `${label} ${value}`)).toEqual([
      'unknown 99',
      ...['a11 12', 'a10 11', 'a9 10', 'a8 9', 'a7 8', 'a6 7', 'a5 6', 'a4 5'],
      'Other 10',
    ])
  })

  it('names the tenth of ten addresses "Other", and shortens long addresses', () => {
    const slices = volume(Array.from({ length: 10 }, (_, n) => [String.fromCharCode(97 + n).repeat(50), 1]))
    expect(slices[0]?.label).toBe('a'.repeat(35))
    expect(slices[9]).toEqual({ label: 'Other', value: 1, colour: '#F86624' })
  })
})

it.each([
  [null, ''],
  [0, '0%'],
  ['12.50', '12.50%'],
  [100 / 3, '33.33%'],
])('formats the bounce percentage %j as "%s"', (percent, text) => {
  const { table_data } = readAnswer(deliverabilityReport, { table_data: [[null, '3', null, percent]] })
  expect(table_data).toEqual([{ name: 'unknown', bounces: 3, delivered: '', percent: text }])
})

it('recognises a blocked sender regardless of upper and lower case', () => {
  const entry = { SMTPFrom: 'News@shop.example' } as DelistEntry
  const report = {
    local: [],
    twtrap: [entry],
    subject: [{ fromemail: 'b@c.example', headersubject: 'Win!' }],
  }
  expect(blockOf(report, 'news@shop.example')).toMatch('trap')
  expect(blockOf(report, 'b@c.example')).toMatch('"Win!"')
  expect(blockOf(report, 'other@shop.example')).toBeUndefined()
})

it('reads alerts with or without their types, and uses the default types if there are none', () => {
  const alert = { alert_id: 1, alert_type: 'load' }
  expect(readAnswer(alertList, [alert])).toMatchObject({
    alerts: [alert],
    types: { load: 'load', ...alertTypes },
  })
  expect(readAnswer(alertList, []).types).toEqual(alertTypes)
  expect(readAnswer(alertList, { alerts: [], types: { cost: 'Cost' } }).types).toEqual({ cost: 'Cost' })
  expect(() => readAnswer(alertList, { text: 'No' })).toThrow()
})
