import type { ContactFields } from '@/views/domains/domainField'
import { emptyServiceType } from '@/core/services/serviceDetails'
import { isAddress, isHostName } from '../checks'
import { billService } from '../orders'
import { refuse, textOf, type Endpoints } from '../provider'
import { invoicesOfService } from '../records/billing'
import { countries, services, whoisCost, type DomainRecord } from '../records/domains'
import { clientLink, commonLinks, serviceDetails, serviceEndpoints, type ServiceCall } from '../services'

const links = [
  clientLink('renew', 'Renew', 'fas fa-rotate'),
  clientLink('contact', 'Contact', 'fas fa-address-card'),
  clientLink('nameservers', 'Nameservers', 'fas fa-atom'),
  clientLink('dnssec', 'DNSSEC', 'fas fa-shield-halved'),
  clientLink('whois', 'Whois Privacy', 'fas fa-user-shield'),
  clientLink('lock', 'Lock/Unlock', 'fas fa-lock'),
  clientLink('epp_code', 'EPP Code', 'fas fa-key'),
  clientLink('transfer', 'Transfer Status', 'fas fa-right-left'),
  ...commonLinks,
]

type DomainCall = ServiceCall<DomainRecord>
type Contact = DomainRecord['registry']['contact']

const state = (isOn: boolean) => (isOn ? 'enabled' : 'disabled')

const contactFaults = ({ email, phone }: Contact) => [
  ...(/^\S+@\S+\.\S+$/.test(email) ? [] : ['The email address is not complete.']),
  ...(phone ? [] : ['The phone number is missing.']),
]

const fields: [name: keyof Contact, label: string, isOptional?: boolean, tip?: string][] = [
  ['first_name', 'First Name'],
  ['last_name', 'Last Name'],
  ['org_name', 'Organization', true, 'Leave this empty when you hold the domain <yourself>.'],
  ['email', 'Email', false, 'The registry writes to this address when the domain is to be transferred.'],
  ['address1', 'Address'],
  ['city', 'City'],
  ['state', 'State', true],
  ['postal_code', 'Postal Code'],
  ['country', 'Country'],
  ['phone', 'Phone'],
]
const contactForm = (contact: Contact): ContactFields =>
  Object.fromEntries(
    fields.map(([name, label, isOptional, tip]) => [
      name,
      {
        label,
        required: !isOptional,
        input: name === 'country' ? ['select', countries] : 'text',
        tip,
        value: contact[name],
      },
    ]),
  )

const unpaidRenewal = ({ session, params }: DomainCall) =>
  invoicesOfService(session, 'domains', params.id).find(
    ({ description, paidOn }) => description === 'Domain renewal' && !paidOn,
  )

function renewalOf({ service }: DomainCall) {
  const renewal = service.registry.renewCost ?? Number(service.cost)
  const whois = service.registry.whois.paid ? whoisCost : 0
  return { renewal, whois, total: renewal + whois }
}

const inAYear = (date: string) => `${Number(date.slice(0, 4)) + 1}${date.slice(4)}`

export default serviceEndpoints(services, {
  'GET /': call => {
    const { registry, ...service } = call.service
    const { transfer, renewCost, whois, contact } = registry
    const errors = contactFaults(contact)
    return serviceDetails(call, {
      serviceInfo: { ...service, registry },
      client_links: links,
      serviceType: { ...emptyServiceType('domains'), services_name: '.example Domain' },
      contact_details: contact,
      pwarning: renewCost
        ? `This is a premium domain. Its renewal costs $${renewCost.toFixed(2)} a year.`
        : '',
      transfer_info: transfer?.statusText ?? '',
      errors: errors.length ? errors : false,
      domain_logs: registry.logs,
      allInfo: { nameservers: registry.nameservers.map(name => ({ name })) },
      registrarStatus: transfer?.status ?? service.domain_status,
      locked: state(registry.isLocked),
      whoisPrivacy: state(whois.enabled),
      autoRenew: state(true),
      extraInfoTables: {
        dns: {
          title: 'Default DNS Servers',
          rows: ['ns1', 'ns2'].map(name => ({ desc: name, value: `${name}.halvex.example` })),
        },
      },
    })
  },

  'GET /contact': ({ service }) => contactForm(service.registry.contact),
  'POST /contact': ({ service, body }) => {
    const { contact } = service.registry
    const sent = Object.fromEntries(fields.map(([name]) => [name, textOf(body[name])])) as Partial<Contact>
    const changed = { ...contact, ...sent }
    const faults = contactFaults(changed)
    if (faults.length) refuse(faults, { as: 'text' })
    service.registry.contact = changed
    return 'The contact information has been saved.'
  },

  'GET /dnssec': ({ service }) => ({ records: service.registry.dnssec }),
  'POST /dnssec': ({ service, body }) => {
    const [algorithm, digestType, keyTag, digest] = ['algorithm', 'digest_type', 'key_tag', 'digest'].map(
      name => (Array.isArray(body[name]) ? body[name].map(textOf) : []),
    ) as [string[], string[], string[], string[]]
    const records = digest.map((text, position) => ({
      algorithm: algorithm[position] ?? '',
      digestType: digestType[position] ?? '',
      keyTag: keyTag[position] ?? '',
      digest: text,
    }))
    if (!records.every(record => /^([\da-f]{2})+$/i.test(record.digest)))
      refuse('A digest has pairs of hexadecimal digits.', { as: 'text' })
    service.registry.dnssec.push(...records)
    return { success: true }
  },
  'DELETE /dnssec': ({ service }) => {
    service.registry.dnssec = []
    return 'The DNSSEC records have been removed.'
  },

  'GET /nameservers': ({ service }) => service.registry.children,
  'PUT /nameservers': ({ service, body }) => {
    const names = (Array.isArray(body.nameserver) ? body.nameserver : []).map(textOf).filter(Boolean)
    if (names.length < 2) refuse('A domain needs two nameservers or more.', { as: 'text' })
    const fault = names.find(name => !isHostName(name))
    if (fault) refuse(`${fault} is no nameserver.`, { as: 'text' })
    service.registry.nameservers = names
    return { text: ', the nameservers have been saved.' }
  },
  'POST /nameservers': ({ service, body }) => {
    const [name, ipaddress] = [textOf(body.name), textOf(body.ipAddress)]
    if (!name.endsWith(`.${service.domain_hostname}`))
      refuse(`The name must end with .${service.domain_hostname}.`, { as: 'text' })
    if (!isAddress(ipaddress)) refuse('This is no IP address.', { as: 'text' })
    service.registry.children.push({ name, ipaddress, can_delete: '1' })
    return ', the nameserver has been registered.'
  },
  'DELETE /nameservers': ({ service, query }) => {
    const { children } = service.registry
    const position = children.findIndex(
      ({ name, ipaddress }) => name === query.name && ipaddress === query.ip,
    )
    if (position < 0) refuse('There is no such nameserver.', { as: 'text' })
    children.splice(position, 1)
    return ', the nameserver has been deleted.'
  },

  'GET /transfer': ({ service: { registry } }) =>
    registry.transfer ? { transfer: true, info: registry.transfer } : { transfer: false },

  'POST /epp_code': ({ service: { registry } }) => {
    if (registry.isLocked) refuse('The domain is locked. Please unlock it first.', { as: 'text' })
    return { text: `The EPP code has been sent to ${registry.contact.email}.` }
  },

  'GET /lock': ({ service }) => ({ locked: service.registry.isLocked }),
  'POST /lock': ({ service: { registry }, body }) => {
    if (registry.transfer) refuse('The domain is being transferred.', { status: 200, as: 'text' })
    registry.isLocked = Boolean(body.enable)
    return { text: `The domain is ${registry.isLocked ? 'locked' : 'unlocked'} now.` }
  },

  'GET /whois': ({ service }) => ({ ...service.registry.whois, cost: whoisCost }),
  'POST /whois': call => {
    const { body } = call
    const { whois, contact } = call.service.registry
    if (!whois.available) refuse('There is no Whois privacy for this ending.')
    if (!body.enable) {
      Object.assign(whois, { paid: false, enabled: false })
      return {}
    }
    if (contactFaults(contact).length) refuse('Please correct the contact information first.')
    if (whois.paid) {
      whois.enabled = true
      return {}
    }
    const onPaid = () => void Object.assign(whois, { paid: true, enabled: true })
    return { iids: [billService(call, { amount: whoisCost, description: 'Whois privacy', onPaid })] }
  },

  'GET /renew': call => {
    const { renewal, whois, total } = renewalOf(call)
    return {
      expire_date: call.service.domain_expire_date,
      renew_cost: renewal,
      whois_cost: whois,
      total_cost: total,
      invoice: unpaidRenewal(call)?.id ?? null,
    }
  },
  'POST /renew': call => {
    const { service } = call
    if (unpaidRenewal(call)) refuse('This domain has been renewed already.')
    if (service.registry.transfer) refuse('The domain is being transferred.', { as: 'errors' })
    const invoice = billService(call, {
      amount: renewalOf(call).total,
      description: 'Domain renewal',
      onPaid() {
        Object.assign(service, {
          domain_status: 'active',
          domain_expire_date: inAYear(service.domain_expire_date),
        })
      },
    })
    return { iids: [invoice] }
  },
}) satisfies Endpoints
