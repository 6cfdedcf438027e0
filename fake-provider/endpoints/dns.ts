import { isAddress, isHostName } from '../checks'
import { refuse, textOf, type Call, type Endpoints } from '../provider'
import { basics, record, zone, zonesOf, type Zone } from '../records/dns'

const zoneOf = ({ session, params }: Call) =>
  zonesOf(session).find(({ id }) => String(id) === params.zone) ??
  refuse('There is no such domain.', { status: 404 })

const positionOf = ({ records }: Zone, { params }: Call) => {
  const position = records.findIndex(({ id }) => String(id) === params.record)
  return position < 0 ? refuse('There is no such record.', { status: 404 }) : position
}

/** Returns the DNS record in the request. Refuses the request if the record is invalid. */
function sentRecord({ body }: Call, { name: zoneName, records }: Zone, id: number) {
  const [type, name, content] = [body.type, body.name, body.content].map(textOf) as [string, string, string]
  const [prio, weight, port, ttl] = [body.prio, body.weight, body.port, body.ttl].map(Number)
  const isInside = name === zoneName || name.endsWith(`.${zoneName}`)
  const isTaken = records.some(
    one => one.id !== id && one.name === name && [type, one.type].includes('CNAME'),
  )

  if (!isInside) refuse(`${name} does not belong to ${zoneName}.`)
  if (type === 'A' && !isAddress(content)) refuse('An A record needs an IPv4 address.', { as: 'errors' })
  if (isTaken) refuse(`${name} can't have a CNAME beside other records.`, { status: 200 })
  return record({ id, type, name, content, prio, weight, port, ttl })
}

export default {
  'GET /dns': ({ session }) =>
    zonesOf(session).map(({ id, name, records }) => ({
      id,
      name,
      content: records.find(({ type }) => type === 'A')?.content ?? null,
    })),
  'POST /dns/new': ({ session, body }) => {
    const [domain, ip] = [textOf(body.domain), textOf(body.ip)]
    const zones = zonesOf(session)
    if (!isHostName(domain)) refuse('Please enter a domain name.')
    if (!isAddress(ip)) refuse('Please enter an IPv4 address.', { as: 'text' })
    if (zones.some(({ name }) => name === domain)) refuse(`${domain} is here already.`, { as: 'messages' })
    zones.push(zone(session.provider.nextId(), domain, basics(domain, ip)))
    return { message: `${domain} has been added.` }
  },

  'GET /dns/:zone': call => zoneOf(call).records,
  'DELETE /dns/:zone': call => {
    const [zones, one] = [zonesOf(call.session), zoneOf(call)]
    zones.splice(zones.indexOf(one), 1)
    return { message: `${one.name} has been deleted.` }
  },
  'POST /dns/:zone': call => {
    const one = zoneOf(call)
    one.records.push(sentRecord(call, one, call.session.provider.nextId()))
    return { message: 'The record has been added.' }
  },
  'POST /dns/:zone/:record': call => {
    const one = zoneOf(call)
    const position = positionOf(one, call)
    one.records[position] = sentRecord(call, one, Number(call.params.record))
    return { message: 'The record has been changed.' }
  },
  'DELETE /dns/:zone/:record': call => {
    const one = zoneOf(call)
    const position = positionOf(one, call)
    if (one.records[position]?.type === 'SOA') refuse("A domain can't be without its SOA record.")
    one.records.splice(position, 1)
    return { message: 'The record has been deleted.' }
  },
} satisfies Endpoints
