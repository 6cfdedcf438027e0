import { safeParse } from 'valibot'
import { expect, it } from 'vitest'
import { formOf, fullName, newRecord, recordOf, recordRules, type RecordForm } from './dnsRecord'

it.each([
  ['www', 'www.sample.example'],
  ['', 'sample.example'],
  ['@', 'sample.example'],
  ['sample.example.', 'sample.example'],
  ['WWW.Sample.example', 'WWW.Sample.example'],
  ['notsample.example', 'notsample.example.sample.example'],
])('expands the typed name "%s" to %s', (typed, name) => {
  expect(fullName(typed, 'sample.example')).toBe(name)
})

it.each<[string, Partial<RecordForm>, string[]]>([
  ['a short name', { type: 'A', name: 'www', content: ' 203.0.113.9 ' }, []],
  ['a wildcard', { type: 'A', name: '*', content: '203.0.113.9' }, []],
  ['a wildcard after the first label', { type: 'A', name: 'a.*', content: '203.0.113.9' }, ['name']],
  ['an incomplete IP address', { type: 'A', content: '203.0.113' }, ['content']],
  ['an IPv6 address in an A record', { type: 'A', content: '2001:db8::1' }, ['content']],
  ['an IPv6 address in an AAAA record', { type: 'AAAA', content: '2001:db8::1' }, []],
  ['a mail server with an IP address as its name', { type: 'MX', content: '203.0.113.9' }, ['content']],
  ['a mail server without its domain', { type: 'MX', content: 'mail.' }, ['content']],
  ['a domain without mail', { type: 'MX', content: '.', prio: '0' }, []],
  ['names in other scripts', { type: 'CNAME', name: 'bücher', content: 'пример.example.' }, []],
  ['a name with a space', { type: 'CNAME', name: 'my shop', content: 'shop.example' }, ['name']],
  ['a service without its port', { type: 'SRV', name: '_sip._tcp', content: 'sip.example' }, ['port']],
  ['a port that the type lacks', { type: 'A', content: '203.0.113.9', port: 'none' }, []],
  ['any text', { type: 'TXT', content: 'v=spf1 -all' }, []],
  ['no text', { type: 'TXT', content: ' ' }, ['content']],
  ['a TTL in words', { type: 'TXT', content: 'x', ttl: 'a day' }, ['ttl']],
])('validates %s', (_, typed, faults) => {
  const form = { ...newRecord(), ...typed }
  const { issues = [] } = safeParse(
    recordRules(key => key, form.type, 'sample.example'),
    form,
  )
  expect(issues.map(({ path }) => path?.[0].key)).toEqual(faults)
})

it('sends the numbers of an unknown record type back unchanged, unless the type changes', () => {
  const target = '"https://sample.example/"'
  const record = { id: 5, type: 'URI', name: '_http.sample.example', content: target, port: null, ttl: 300 }
  const known = { ...record, prio: '10', weight: 1 }
  const numbers = (type: string) => {
    const { prio, weight, port, ttl } = recordOf(
      { ...formOf(known), type, ttl: '600' },
      'sample.example',
      known,
    )
    return [prio, weight, port, ttl]
  }
  expect(numbers('URI')).toEqual(['10', 1, null, 600])
  expect(numbers('TXT')).toEqual([0, 0, 0, 600])
})

it('sends the full name, and 0 for numbers that the type does not have', () => {
  const form = { ...newRecord('MX'), name: '@', content: ' mail.example ', weight: '7', port: '25' }
  expect(recordOf(form, 'sample.example')).toEqual({
    type: 'MX',
    name: 'sample.example',
    content: 'mail.example',
    prio: 10,
    weight: 0,
    port: 0,
    ttl: 3600,
  })
})
