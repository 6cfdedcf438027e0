import { isRecord } from '@/core/api/answers'
import { isHostName } from './checks'
import { refuse, textOf, type Endpoints } from './provider'
import type { ServiceCall } from './services'

type Names = Record<string, string>

/** Endpoints for the host names of a service's IP addresses. `POST` replaces all of them and clears omitted ones. */
export function reverseDns<Row extends object>(
  namesOf: (service: Row) => Names,
): Endpoints<ServiceCall<Row>> {
  const changed = new WeakMap<Row, Names>()
  const known = (service: Row) => changed.get(service) ?? namesOf(service)

  return {
    'GET /reverse_dns': ({ service }) => ({ ips: known(service) }),
    'POST /reverse_dns': ({ service, body }) => {
      const sent = isRecord(body.ips) ? body.ips : refuse('Please name the addresses.', { as: 'text' })
      const addresses = Object.keys(known(service))
      const faults = Object.entries(sent).flatMap(([ip, value]) => {
        const name = textOf(value)
        if (!addresses.includes(ip)) return [`${ip} is no address of this service.`]
        return name && !isHostName(name) ? [`${name} is no host name.`] : []
      })
      if (faults.length) refuse(faults, { as: 'text' })
      changed.set(service, Object.fromEntries(addresses.map(ip => [ip, textOf(sent[ip])])))
      return { text: ', the names have been saved.' }
    },
  }
}
