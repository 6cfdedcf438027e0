import { serviceType } from '@/core/services/serviceDetails'
import { billService } from '../orders'
import { refuse, type Endpoints } from '../provider'
import { invoicesOfService } from '../records/billing'
import { contactFaults, services, whoisCost, type DomainRecord } from '../records/domains'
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

const state = (isOn: boolean) => (isOn ? 'enabled' : 'disabled')

const unpaid = ({ session, params }: DomainCall, what: 'Domain renewal' | 'Whois privacy') =>
  invoicesOfService(session, 'domains', params.id).find(
    ({ description, paidOn }) => description === what && !paidOn,
  )?.id

function renewalOf({ service }: DomainCall) {
  const renewal = service.registry.renewCost ?? Number(service.cost)
  const whois = service.registry.whois.paid ? whoisCost : 0
  return { renewal, whois, total: renewal + whois }
}

const inAYear = (date: string) => `${Number(date.slice(0, 4)) + 1}${date.slice(4)}`

export default serviceEndpoints(services, {
  'GET /': call => {
    const { registry, domain_hostname, domain_expire_date, domain_status } = call.service
    const { transfer, renewCost, whois, contact } = registry
    const errors = contactFaults(contact)
    const details = serviceDetails(call, {
      client_links: links,
      serviceType: {
        ...serviceType,
        services_name: `${domain_hostname.slice(domain_hostname.indexOf('.'))} Domain`,
      },
      contact_details: contact,
      pwarning: renewCost
        ? `This is a premium domain. Its renewal costs $${renewCost.toFixed(2)} a year.`
        : '',
      transfer_info: transfer?.statusText ?? '',
      errors: errors.length ? errors : false,
      domain_logs: registry.logs,
      allInfo: { nameservers: registry.nameservers.map(name => ({ name })) },
      registrarStatus: transfer?.status ?? domain_status,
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
    const billingDetails = {
      ...details.billingDetails,
      service_frequency: 'Yearly',
      service_next_invoice_date: domain_expire_date,
    }
    return { ...details, billingDetails }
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

  'GET /whois': call => ({
    ...call.service.registry.whois,
    cost: whoisCost,
    invoice: unpaid(call, 'Whois privacy') ?? null,
  }),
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
    const known = unpaid(call, 'Whois privacy')
    if (known) return { invoice: known }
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
      invoice: unpaid(call, 'Domain renewal') ?? null,
    }
  },
  'POST /renew': call => {
    const { service } = call
    if (unpaid(call, 'Domain renewal')) refuse('This domain has been renewed already.')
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
