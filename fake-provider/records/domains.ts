import { emptyDomain, emptyRegistrant, type Domain, type DomainRow } from '@/views/domains/domainStore'
import type { dsRecord } from '@/views/domains/dsRecord'
import { samplesOf } from '../provider'
import type { ServiceRecords } from '../services'

export const countries = { CA: 'Canada', DE: 'Germany', GB: 'United Kingdom', US: 'United States' }
/** The price of Whois privacy for one year. */
export const whoisCost = 5

/** Returns a domain's data at the registry, with the values of a new domain. */
export const registry = () => ({
  isLocked: true,
  whois: { available: true, paid: false, enabled: false },
  nameservers: ['ns1.halvex.example', 'ns2.halvex.example'],
  children: [] as { name: string; ipaddress: string; can_delete: string }[],
  dnssec: [] as (typeof dsRecord)[],
  contact: {
    ...emptyRegistrant,
    first_name: 'Kim',
    last_name: 'Sample',
    org_name: 'Sample Ltd',
    email: 'kim@example.com',
    address1: '1 Sample Street',
    city: 'Sampleton',
    state: 'SA',
    postal_code: '10001',
    country: 'US',
    phone: '+1.5550100',
  },
  /** The state of the domain's transfer, if there is one. */
  transfer: undefined as { status: string; statusText: string; reason?: string } | undefined,
  /** The renewal price of a premium domain, which costs more than others with the same top-level domain. */
  renewCost: undefined as number | undefined,
  logs: [] as { date: string; action: string; result: string }[],
})

export type Contact = ReturnType<typeof registry>['contact']

export const contactFaults = ({ email, phone }: Contact) => [
  ...(/^\S+@\S+\.\S+$/.test(email) ? [] : ['The email address is not complete.']),
  ...(phone ? [] : ['The phone number is missing.']),
]

export type DomainRecord = Domain & DomainRow & { registry: ReturnType<typeof registry> }

export const domain = (
  changes: Partial<Domain & DomainRow> = {},
  held: Partial<DomainRecord['registry']> = {},
): DomainRecord => ({
  ...emptyDomain,
  domain_id: 10040,
  domain_hostname: 'sample.example',
  domain_order_date: '2024-08-14',
  domain_expire_date: '2027-08-14',
  cost: '15.00',
  domain_status: 'active',
  ...changes,
  registry: { ...registry(), ...held },
})

/** Returns sample domains in different states, such as premium, in transfer or expired. */
const domains = () => [
  domain(
    {},
    {
      whois: { available: true, paid: true, enabled: true },
      children: [{ name: 'ns1.sample.example', ipaddress: '203.0.113.12', can_delete: '1' }],
      logs: [
        { date: '2026-08-14', action: 'Renewal', result: 'Renewed for 1 year' },
        { date: '2024-08-14', action: 'Registration', result: 'Registered' },
      ],
    },
  ),
  domain({ domain_id: 10041, domain_hostname: 'sample-shop.example', domain_expire_date: '2027-01-05' }),
  domain(
    { domain_id: 10044, domain_hostname: 'kim-sample.example', domain_expire_date: '2027-05-20' },
    { contact: { ...registry().contact, phone: '', email: 'kim@' }, isLocked: false },
  ),
  domain(
    { domain_id: 10045, domain_hostname: 'kim.example', domain_expire_date: '2027-03-02' },
    {
      renewCost: 490,
      nameservers: ['ns1', 'ns2', 'ns3', 'ns4', 'ns5'].map(name => `${name}.elsewhere.example`),
    },
  ),
  domain(
    { domain_id: 10046, domain_hostname: 'incoming.example' },
    {
      whois: { available: false, paid: false, enabled: false },
      transfer: {
        status: 'pending_owner',
        statusText: 'Waiting for the owner to approve the transfer by email',
      },
    },
  ),
  domain({
    domain_id: 10031,
    domain_hostname: 'former.example',
    domain_expire_date: '2026-12-11',
    domain_status: 'expired',
  }),
]

export const services: ServiceRecords<DomainRecord> = {
  path: 'domains',
  table: {
    id: 'domain_id',
    prefix: 'domain',
    table: 'domains',
    label: 'Domain',
    search: ['domain_id', 'domain_hostname'],
  },
  rowsOf: samplesOf(domains),
  unpaid: { domain_expire_date: '' },
  idleLinks: ['renew', 'transfer'],
}
