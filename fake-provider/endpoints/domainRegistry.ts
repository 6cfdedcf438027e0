import { isAddress, isHostName } from '../checks'
import { refuse, textOf, type Endpoints } from '../provider'
import { contactFaults, countries, services, type Contact } from '../records/domains'
import { serviceEndpoints } from '../services'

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
const contactForm = (contact: Contact) =>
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

/** Endpoints for a domain's data at the registry: contact, DNSSEC and nameservers. */
export default serviceEndpoints(services, {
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
}) satisfies Endpoints
