import { check, ip, ipv4, ipv6, nonEmpty, object, pipe, string, trim } from 'valibot'
import { asText } from '@/core/services/list/serviceRows'
import { anything, maybe, must, type Read } from '@/core/api/readAs'

/** The DNS of one domain name, as the manager lists it; its `content` is the address that the name leads to. */
export const dnsZone = { id: must(0), name: must(''), content: '' }
export type DnsZone = Read<typeof dnsZone>

/** A record of a zone. Every record has all fields, whatever its type makes of them. */
export const dnsRecord = {
  id: must(0),
  type: must(''),
  /** The whole host name. */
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

/** A record as it is typed. */
export type RecordForm = Record<'type' | 'name' | 'content' | 'ttl' | NumberField, string>

/** What a type of record leads to, and the numbers that it has beside that. */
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

/** The numbers that a type of record has, under their names in the editor's texts. */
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

/** What isn't known of a record stays empty, for the customer to fill in. */
export const formOf = ({ type, name, content, ...numbers }: DnsRecord): RecordForm => {
  const [prio, weight] = [asText(numbers.prio), asText(numbers.weight)]
  return { type, name, content, prio, weight, port: asText(numbers.port), ttl: asText(numbers.ttl) }
}

/** The whole name of a host in a zone; people type "www", "@" or all of it. */
export function fullName(typed: string, zone: string) {
  const name = typed.trim().replace(/\.$/, '')
  const [plainName, plainZone] = [name.toLowerCase(), zone.toLowerCase()]
  if (['', '@'].includes(name)) return zone
  return !zone || plainName === plainZone || plainName.endsWith(`.${plainZone}`) ? name : `${name}.${zone}`
}

/**
 * What the provider takes: the whole name, and 0 for the numbers that the type doesn't have. Those of a record that is
 * changed may mean something to the provider all the same, and go back as they came.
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

/** Labels of letters in any script, digits, "-" and "_". One that ends in digits is an address and no name. */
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

/** What can't be right about a record; the provider knows the rest. What is `kept` was right to him once. */
export function recordRules(t: Translate, type: string, zone: string, kept?: string) {
  const contents = {
    ipv4: pipe(string(), trim(), ipv4(t('validation.ipAddress'))),
    ipv6: pipe(string(), trim(), ipv6(t('validation.ipAddress'))),
    // A single dot says that there is no such service. Nothing completes a short name here: "mail" would lead nowhere.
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
    // The leftmost label of a name may stand for any.
    name: hostname(t, text => isHostname(fullName(text, zone).replace(/^\*\./, ''))),
    content: contents[types[type]?.[0] ?? 'text'],
    prio: has('prio'),
    weight: has('weight'),
    port: has('port'),
    ttl: number,
  })
}
