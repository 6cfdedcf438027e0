import type { DomainResult } from '@/views/domains/domainOffer'
import { isHostName } from '../checks'
import { takeOrder } from '../orders'
import { refuse, Refusal, textOf, type Call, type Endpoints } from '../provider'
import { accountOf } from '../records/account'
import { countries, domain, services, whoisCost } from '../records/domains'

/** Prices by top-level domain: for the first year, and for each further year. */
const prices: Record<string, [cost: number, renewal: number] | undefined> = {
  com: [12, 15],
  shop: [4, 32],
  online: [3, 28],
  example: [15, 15],
}

/** A name is taken if it begins with "taken" or the customer already has it. Short names are premium. */
function resultOf({ session }: Call, name: string) {
  const [label = '', ...ending] = name.split('.')
  const [cost, renewal] = prices[ending.join('.')] ?? [18, 20]
  const isOwned = services.rowsOf(session).some(({ domain_hostname }) => domain_hostname === name)
  const isPremium = label.length < 4
  return {
    domain: name,
    available: !isOwned && !label.startsWith('taken'),
    premium: isPremium,
    cost: isPremium ? cost * 100 : cost,
    renewal,
    transfer_cost: renewal,
  } satisfies DomainResult
}

function search(call: Call) {
  const name = textOf(call.params.name).toLowerCase()
  const [label = ''] = name.split('.')
  if (!isHostName(name)) {
    const errors = [`${name} is no domain name.`, 'Please enter one with its ending, such as sample.com.']
    return { domain: name, continue: false, errors, currencySymbol: '$' }
  }
  const result = resultOf(call, name)
  const others = [...Object.keys(prices).map(ending => `${label}.${ending}`), `${label.slice(0, 3)}.com`]
  return {
    domain: name,
    domain_result: result,
    suggestions: others.filter(other => other !== name).map(other => resultOf(call, other)),
    errors: [],
    domain_type: result.available ? 'register' : 'transfer',
    currencySymbol: '$',
  }
}

/** Returns the fields of the registry's form, with values from the account. */
function fieldsFor({ session, params }: Call) {
  const { name, email, address, city, zip, country, phone } = accountOf(session).data
  const field = (changes: { name: string; label: string; [more: string]: unknown }) => ({
    kind: 'text',
    required: true,
    value: '',
    ...changes,
  })
  return [
    ...(params.type === 'transfer' ? [field({ name: 'epp_code', label: 'EPP Code' })] : []),
    field({ name: 'name', label: 'Name', value: name }),
    field({ name: 'email', label: 'Email', kind: 'email', value: email }),
    field({ name: 'address', label: 'Address', value: address }),
    field({ name: 'city', label: 'City', value: city }),
    field({ name: 'zip', label: 'Postal Code', value: zip }),
    field({ name: 'country', label: 'Country', kind: 'select', options: countries, value: country }),
    field({ name: 'phone', label: 'Phone', value: phone }),
    field({
      name: 'is_company',
      label: 'Registered for a company',
      kind: 'checkbox',
      required: false,
      value: false,
    }),
  ]
}

/** Refuses an invalid order with all errors at once. Each error names its form field, if it has one. */
function checkOrder(call: Call) {
  const { type, ...body } = call.body
  const name = textOf(body.hostname)
  const { available, premium } = resultOf(call, name)
  const faults = [
    !/^\+\d[\d ]+$/.test(textOf(body.phone)) && {
      text: 'The phone number must begin with a plus sign and the country code.',
      field: 'phone',
    },
    type === 'transfer' &&
      textOf(body.epp_code).length < 6 && { text: 'This EPP code is wrong.', field: 'epp_code' },
    type === 'register' && !available && { text: `${name} is taken.` },
    premium && { text: `${name} is a premium domain. Please write to us.` },
    !body.tos && { text: 'Please agree to the terms.', field: 'tos' },
  ].filter(Boolean)
  if (faults.length) throw new Refusal(422, { message: faults })
}

/** Orders a domain together with another service, such as web hosting. Returns the ids of its invoices. */
export function registerDomain(call: Call, name: string) {
  const { available, cost, renewal } = resultOf(call, name)
  if (!available) refuse(`${name} is taken.`, { as: 'errors', status: 200 })
  return takeOrder(call, services, {
    service: id => domain({ domain_id: id, domain_hostname: name, cost: renewal.toFixed(2) }),
    amount: cost,
    description: 'Domain registration',
  })
}

export default {
  'POST /domains/search/:name': search,
  'GET /domains/order/:name/:type': call => ({ whois_cost: whoisCost, fields: fieldsFor(call) }),
  'PATCH /domains/order': call => {
    checkOrder(call)
    return { continue: true }
  },
  'POST /domains/order': call => {
    checkOrder(call)
    const { hostname, type, whois_privacy } = call.body
    const name = textOf(hostname)
    const { cost, renewal } = resultOf(call, name)
    const isHidden = Boolean(whois_privacy)
    return {
      iids: takeOrder(call, services, {
        service: id =>
          domain(
            { domain_id: id, domain_hostname: name, cost: renewal.toFixed(2) },
            { whois: { available: true, paid: isHidden, enabled: isHidden } },
          ),
        amount: (type === 'transfer' ? renewal : cost) + (isHidden ? whoisCost : 0),
        description: `Domain ${type === 'transfer' ? 'transfer' : 'registration'}`,
      }),
    }
  },
} satisfies Endpoints
