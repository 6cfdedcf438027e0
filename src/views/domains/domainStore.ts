import { isFault, textsOf } from '@/core/api/answers'
import { maybe, must, readBy, tableOf, type Read } from '@/core/api/readAs'
import { defineServiceStore } from '@/core/services/defineServiceStore'
import { initialBilling, serviceType } from '@/core/services/serviceDetails'
import { switchState } from './switchState'

const domainRow = {
  domain_id: must(0),
  domain_hostname: '',
  domain_expire_date: '',
  cost: '',
  domain_status: '',
}
export type DomainRow = Read<typeof domainRow>

export const emptyDomain = {
  domain_id: 0,
  domain_type: 0,
  domain_custid: 0,
  domain_invoice: 0,
  domain_coupon: 0,
  domain_hostname: '',
  domain_username: '',
  /** The password of the registry account. No screen shows it. */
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
}
export type Domain = Read<typeof emptyDomain>

/** The domain's registrant, as the registry stores it. */
export const emptyRegistrant = {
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
}

/** Returns the errors in the contact data. An error that the registry reports without a text is an empty string. */
function faultsOf(answered: unknown) {
  const texts = textsOf(answered)
  if (!isFault(answered)) return []
  return texts.length ? texts : ['']
}

/** The fields that only domains have, and `pkg`, which domains read differently from other services. */
const own = {
  /** Always empty: the package of a domain is its `serviceType`. */
  pkg: readBy(() => ''),
  serviceTypes: tableOf(serviceType),
  serviceType,
  contact_details: emptyRegistrant,
  /** The registry's warnings about an unusual price and about a transfer in progress. */
  pwarning: readBy(textsOf),
  transfer_info: readBy(textsOf),
  errors: maybe(readBy(faultsOf)),
  /** The registry's log. Each entry has one or more texts. */
  domain_logs: [['']],
  /** The registry's own record of the domain. */
  allInfo: { nameservers: [{ name: must('') }] },
  registrarStatus: '',
  locked: maybe(readBy(switchState)),
  whoisPrivacy: maybe(readBy(switchState)),
  autoRenew: maybe(readBy(switchState)),
}

export const useDomainStore = defineServiceStore('domain', {
  module: 'domains',
  list: 'domainList',
  row: domainRow,
  service: emptyDomain,
  own,
  initial: { ...initialBilling, serviceExtra: {} },
})
