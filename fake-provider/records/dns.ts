import type { DnsRecord } from '@/views/dns/dnsRecord'
import { samplesOf } from '../provider'

export interface Zone {
  id: number
  name: string
  records: DnsRecord[]
}

export const record = (changes: Partial<DnsRecord> = {}): DnsRecord => ({
  id: 0,
  type: 'A',
  name: 'sample.example',
  content: '203.0.113.12',
  prio: 0,
  weight: 0,
  port: 0,
  ttl: 86400,
  ...changes,
})

/** Returns the records that every new zone has. */
export const basics = (name: string, ip: string) => [
  record({
    type: 'SOA',
    name,
    content: `ns1.halvex.example hostmaster.halvex.example 2026122001 10800 3600 604800 3600`,
  }),
  record({ type: 'NS', name, content: 'ns1.halvex.example' }),
  record({ type: 'NS', name, content: 'ns2.halvex.example' }),
  record({ name, content: ip }),
]

/** Creates a zone and gives its records unique ids. */
export const zone = (id: number, name: string, records: DnsRecord[]): Zone => ({
  id,
  name,
  records: records.map((one, position) => ({ ...one, id: id * 1000 + position })),
})

export const zonesOf = samplesOf(() => [
  zone(501, 'sample.example', [
    ...basics('sample.example', '203.0.113.12'),
    record({ name: 'www.sample.example' }),
    record({ type: 'AAAA', content: '2001:db8::12' }),
    record({ type: 'CNAME', name: 'shop.sample.example', content: 'www.sample.example' }),
    record({ type: 'MX', content: 'mail.sample.example', prio: 10 }),
    record({ type: 'TXT', content: 'v=spf1 mx include:_spf.halvex.example ~all' }),
    record({
      type: 'SRV',
      name: '_sip._tcp.sample.example',
      content: 'sip.sample.example',
      prio: 10,
      weight: 5,
      port: 5060,
    }),
    record({ type: 'CAA', content: '0 issue "ca.example"' }),
  ]),
  zone(502, 'sample-shop.example', basics('sample-shop.example', '203.0.113.14')),
  zone(503, '113.0.203.in-addr.arpa', [
    ...basics('113.0.203.in-addr.arpa', '203.0.113.12').slice(0, 3),
    record({ type: 'PTR', name: '12.113.0.203.in-addr.arpa', content: 'web1.sample.example' }),
  ]),
])
