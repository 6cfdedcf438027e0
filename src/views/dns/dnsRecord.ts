import { check, ip, ipv4, ipv6, nonEmpty, object, pipe, string, trim } from 'valibot'
import { asText } from '@/core/services/list/serviceRows'
import { anything, maybe, must, type Read } from '@/core/api/readAs'

/** The DNS zone of a domain. `content` is the IP address that the domain points to. */
export const dnsZone = { id: must(0), name: must(''), content: '' }
export type DnsZone = Read<typeof dnsZone>

/** A DNS record. Every record has all these fields, even those that its type doesn't use. */
export const dnsRecord = {
  id: must(0),
  type: must(''),
  /** The full host name, including the zone. */
  name: '',
  content: '',
  prio: anything,
  weight: anything,
  port: anything,
  ttl: maybe(0),
}
export type DnsRecord = Read<typeof dnsRecord>

type Translate = (key: string) => string
type NumberField = 'prio' | 'weight' | 'port'

/** The form's values for a record. */
export type RecordForm = Record<'type' | 'name' | 'content' | 'ttl' | NumberField, string>

/** By record type: the kind of its content, followed by its number fields. */
const types: Record<string, ['ipv4' | 'ipv6' | 'hostname' | 'text', ...NumberField[]] | undefined> = {
  A: ['ipv4'],
  AAAA: ['ipv6'],
  CNAME: ['hostname'],
  MX: ['hostname', 'prio'],
  NS: ['hostname'],
  SRV: ['hostname', 'prio', 'weight', 'port'],
  TXT: ['text'],
  CAA: ['text'],
  PTR: ['hostname'],
}

export const recordTypes = Object.keys(types)

/** Returns the number fields of a record type, with the translation keys of their labels. */
export const numbersOf = (type: string) =>
  (['prio', 'weight', 'port'] as const).flatMap(field =>
    types[type]?.includes(field) ? [{ field, text: field === 'prio' ? 'distance' : field }] : [],
  )

export const newRecord = (type = 'A'): RecordForm => ({
  type,
  name: '',
  content: '',
  prio: '10',
  weight: '0',
  port: '',
  ttl: '3600',
})

/** Converts a record to the form's values. Missing ones stay empty for the customer to fill in. */
export const formOf = ({ type, name, content, ...numbers }: DnsRecord): RecordForm => {
  const [prio, weight] = [asText(numbers.prio), asText(numbers.weight)]
  return { type, name, content, prio, weight, port: asText(numbers.port), ttl: asText(numbers.ttl) }
}

/** Returns the full name of a host in a zone. Customers type "www", "@" or the full name. */
export function fullName(typed: string, zone: string) {
  const name = typed.trim().replace(/\.$/, '')
  const [plainName, plainZone] = [name.toLowerCase(), zone.toLowerCase()]
  if (['', '@'].includes(name)) return zone
  return !zone || plainName === plainZone || plainName.endsWith(`.${plainZone}`) ? name : `${name}.${zone}`
}

/**
 * Converts the form's values to the provider's format, with the full name, and 0 for numbers that the record type
 * doesn't have. If the customer edits a record and keeps its type, these numbers are sent back unchanged, because they
 * may still mean something to the provider.
 */
export function recordOf(form: RecordForm, zone: string, changed?: DnsRecord): Omit<DnsRecord, 'id'> {
  const fields = numbersOf(form.type).map(({ field }) => field)
  const kept = changed?.type === form.type ? changed : undefined
  const numberOf = (field: NumberField) =>
    fields.includes(field) ? Number(form[field]) : kept ? kept[field] : 0
  return {
    type: form.type,
    name: fullName(form.name, zone),
    content: form.content.trim(),
    prio: numberOf('prio'),
    weight: numberOf('weight'),
    port: numberOf('port'),
    ttl: Number(form.ttl),
  }
}

/**
 * Whether a text is a host name. Its labels may have letters of any script, digits, "-" and "_". If the last label is a
 * number, the text is an IP address.
 */
function isHostname(text: string) {
  const labels = text.replace(/\.$/, '').split('.')
  const areLabels = labels.every(label =>
    /^[\p{L}\p{M}\p{N}_]([\p{L}\p{M}\p{N}_-]{0,61}[\p{L}\p{M}\p{N}_])?$/u.test(label),
  )
  return areLabels && text.length <= 254 && !/^\d+$/.test(labels.at(-1) ?? '')
}

const hostname = (t: Translate, isAllowed: (text: string) => boolean = isHostname) =>
  pipe(string(), trim(), check(isAllowed, t('validation.hostname')))

export const zoneRules = (t: Translate) =>
  object({
    domain: hostname(t),
    ip: pipe(string(), trim(), ip(t('validation.ipAddress'))),
  })

/**
 * Returns rules that reject only definite mistakes; the provider checks the rest. `kept` is the record's saved content,
 * which the provider has accepted before.
 */
export function recordRules(t: Translate, type: string, zone: string, kept?: string) {
  const contents = {
    ipv4: pipe(string(), trim(), ipv4(t('validation.ipAddress'))),
    ipv6: pipe(string(), trim(), ipv6(t('validation.ipAddress'))),
    // A single dot means that there is no such service. Short names such as "mail" are rejected, because the zone isn't
    // appended to them.
    hostname: hostname(t, text => ['.', kept].includes(text) || (isHostname(text) && /\../.test(text))),
    text: pipe(string(), trim(), nonEmpty(t('validation.invalidFormat'))),
  }
  const number = pipe(
    string(),
    check(text => /^\s*\d+\s*$/.test(text), t('validation.numeric')),
  )
  const has = (field: NumberField) => (numbersOf(type).some(one => one.field === field) ? number : string())

  return object({
    type: string(),
    // The leftmost label may be the wildcard "*".
    name: hostname(t, text => isHostname(fullName(text, zone).replace(/^\*\./, ''))),
    content: contents[types[type]?.[0] ?? 'text'],
    prio: has('prio'),
    weight: has('weight'),
    port: has('port'),
    ttl: number,
  })
}
