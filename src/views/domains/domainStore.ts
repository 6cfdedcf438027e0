import { defineServiceStore } from '@/core/services/defineServiceStore'
import { emptyServiceType, type ServiceDetails, type ServiceType } from '@/core/services/serviceDetails'

/** A domain as its list shows it. */
export interface DomainRow {
  domain_id: number
  domain_hostname: string
  domain_expire_date: string
  cost: string
  domain_status: string
}

export const emptyDomain = () => ({
  domain_id: 0,
  domain_type: 0,
  domain_custid: 0,
  domain_invoice: 0,
  domain_coupon: 0,
  domain_hostname: '',
  domain_username: '',
  /** The registry account's; no screen shows it. */
  domain_password: '',
  domain_status: '',
  domain_expire_date: '',
  domain_order_date: '',
  domain_firstname: '',
  domain_lastname: '',
  domain_email: '',
  domain_address: '',
  domain_address2: '',
  domain_address3: '',
  domain_city: '',
  domain_state: '',
  domain_zip: '',
  domain_country: '',
  domain_phone: '',
  domain_fax: '',
  domain_company: '',
})

/** Who holds a domain, as the registry has it. */
export const emptyRegistrant = () => ({
  first_name: '',
  last_name: '',
  org_name: '',
  status: '',
  email: '',
  address1: '',
  address2: '',
  address3: '',
  city: '',
  state: '',
  postal_code: '',
  country: '',
  phone: '',
  fax: '',
})

export type Domain = ReturnType<typeof emptyDomain>
export type Registrant = ReturnType<typeof emptyRegistrant>

/** What the registry did with a domain, in its own words. */
export type DomainLog = Record<string, string | number | null>

/** The registry's own record of a domain. */
export interface RegistryInfo {
  nameservers?: { name: string }[]
}

type Switch = 'enabled' | 'disabled' | ''

/** What the provider answers of a domain beside what every service has. */
export const emptyExtras = () => ({
  serviceTypes: {} as Record<string, ServiceType>,
  serviceType: emptyServiceType('domains'),
  contact_details: emptyRegistrant(),
  /** What the registry warns of: a price out of the ordinary, and a transfer under way. */
  pwarning: '',
  transfer_info: '',
  /** What is wrong with the contact data. */
  errors: false as false | string[],
  domain_logs: [] as DomainLog[],
  allInfo: {} as RegistryInfo,
  registrarStatus: '',
  locked: '' as Switch,
  whoisPrivacy: '' as Switch,
  autoRenew: '' as Switch,
})

export const useDomainStore = defineServiceStore('domain', {
  module: 'domains',
  emptyRow: emptyDomain,
  serviceExtra: () => ({}),
  list: 'domainList',
  own: () => ({ domainList: [] as DomainRow[], ...emptyExtras() }),
  ownFields: Object.fromEntries(Object.keys(emptyExtras()).map(field => [field, field])),
  // What a domain is sold as is its `serviceType`.
  read: (answer: ServiceDetails<Domain>) => ({ ...answer, package: '' }),
})
