import { isAddress } from '../checks'
import { refuse, textOf, type Endpoints } from '../provider'
import { guardOf, services } from '../records/scrubIps'
import { commonLinks, serviceDetails, serviceEndpoints, type ServiceCall } from '../services'

const filterTypes = [
  { name: 'DNS', value: 'dns' },
  { name: 'Web server', value: 'http' },
  { name: 'Game server', value: 'game' },
]
const countries = { BR: 'Brazil', CN: 'China', DE: 'Germany', NL: 'Netherlands', US: 'United States' }

const port = ({ body }: ServiceCall, name: string) => {
  const value = textOf(body[name])
  if (value && !(Number(value) > 0 && Number(value) < 65_536)) {
    refuse([`${value} is no port.`, 'Ports go from 1 to 65535.'], { as: 'numberedErrors' })
  }
  return value
}

const action = ({ body }: ServiceCall) =>
  body.xdp_action === 'block' || body.xdp_action === 'whitelist'
    ? body.xdp_action
    : refuse('Please choose what to do.', { as: 'text', status: 200 })

/** Removes a rule from a list. Refuses the request if there is no such rule. */
function remove<Row>(rows: Row[], isMeant: (row: Row) => boolean) {
  const position = rows.findIndex(isMeant)
  if (position < 0) refuse('There is no such rule.', { as: 'text', status: 200 })
  rows.splice(position, 1)
  return { success: true, text: 'The rule has been deleted.' }
}

export default serviceEndpoints(services, {
  'GET /': call => {
    const { filters, rules, geoRules } = guardOf(call.session)
    return serviceDetails(call, {
      client_links: commonLinks.filter(({ link }) => link !== 'welcome_email'),
      filterRules: filters,
      firewallRules: rules,
      geoFirewallRules: geoRules,
      filterTypes,
      countries,
      extraInfoTables: {
        scrub_ips: {
          title: 'Protected Address',
          rows: [
            { desc: 'IP Address', value: call.service.scrub_ip_ip },
            { desc: 'Cleaned traffic', value: '1 Gbit/s' },
          ],
        },
      },
    })
  },

  'POST /create_filter': call => {
    const type = filterTypes[Number(call.body.filter_type)]
    if (!type) return refuse('There is no such type.', { as: 'text', status: 200 })
    const { filters } = guardOf(call.session)
    const dest = port(call, 'port')
    if (filters.some(one => one.filter_name === type.value && String(one.dest) === dest))
      refuse('This filter is there already.', { as: 'text', status: 200 })
    filters.push({
      filter: type.name,
      destination_ip: call.service.scrub_ip_ip,
      dest: Number(dest),
      filter_name: type.value,
    })
    return { success: true, text: 'The filter has been created.' }
  },
  'POST /delete_filter': ({ session, body }) =>
    remove(
      guardOf(session).filters,
      ({ filter_name, dest }) => filter_name === body.filter_type && String(dest) === textOf(body.port),
    ),

  'POST /create_rule': call => {
    const source_ip = textOf(call.body.source_ip)
    if (!isAddress(source_ip)) refuse('The source is no IP address.', { as: 'text', status: 200 })
    guardOf(call.session).rules.push({
      id: call.session.provider.nextId(),
      protocol: textOf(call.body.protocol),
      destination_ip: call.service.scrub_ip_ip,
      destination_port: port(call, 'destination_port'),
      source_ip,
      source_port: port(call, 'source_port'),
      xdp_action: action(call),
    })
    return { success: true, text: 'The rule has been created.' }
  },
  'POST /delete_rule': ({ session, body }) => remove(guardOf(session).rules, ({ id }) => id === body.id),

  'POST /create_geo_rule': call => {
    const source_country = textOf(call.body.source_country)
    const source_asn = textOf(call.body.source_asn)
    if (!source_country && !source_asn) refuse('Please name a country or an ASN.', { as: 'text' })
    guardOf(call.session).geoRules.push({
      id: call.session.provider.nextId(),
      destination_ip: call.service.scrub_ip_ip,
      destination_port: port(call, 'destination_port'),
      source_country,
      source_asn,
      xdp_action: action(call),
    })
    return { success: true, text: 'The rule has been created.' }
  },
  'POST /delete_geo_rule': ({ session, body }) =>
    remove(guardOf(session).geoRules, ({ id }) => id === body.id),
}) satisfies Endpoints
