import { isYes } from '@/core/api/answers'
import { alertTypes } from '@/views/mail/alerts'
import { denyRuleTypes } from '@/views/mail/denyRules'
import type { DelistEntry, DelistReport } from '@/views/mail/delisting'
import type { MailLogEntry } from '@/views/mail/mailMessage'
import type { MailStatsReport } from '@/views/mail/mailStats'
import { packageOrder } from '../orders'
import { refuse, textOf, type Endpoints, type Sent } from '../provider'
import { mail, services, type MailRecord } from '../records/mail'
import {
  denyRule,
  mailAlert,
  refusedMessages,
  relayOf,
  timeText,
  type SentMessage,
} from '../records/mailRelay'
import {
  addressOf,
  clientLink,
  commonLinks,
  serviceDetails,
  serviceEndpoints,
  type ServiceCall,
} from '../services'

const packages = [
  { services_id: 1101, services_name: 'Outgoing mail', services_cost: '4.00' },
  { services_id: 1102, services_name: 'Outgoing mail, own address', services_cost: '12.00' },
]

const links = [
  clientLink('log', 'Log', 'fas fa-magnifying-glass', 'What has become of your messages'),
  clientLink('stats', 'Statistics', 'fas fa-chart-pie'),
  clientLink('deliverability', 'Deliverability', 'fas fa-paper-plane', 'What arrived and what came back'),
  clientLink('delist', 'Delist', 'fas fa-lock-open', 'Free blocked senders'),
  clientLink('alerts', 'Alerts', 'fas fa-bell'),
  clientLink('deny_rules', 'Deny Rules', 'fas fa-ban', 'Whose mail the relay refuses'),
  clientLink('reset_password', 'Reset Password', 'fas fa-key', 'Get a new password by email'),
]

const logEntry = (message: SentMessage): Sent<MailLogEntry> => {
  const { id, created, to, from, subject, origin, delivered, code, response } = message
  return { id, created, to, from, subject, origin, delivered, code, response }
}

function searchLog({ service, query }: ServiceCall<MailRecord>) {
  const { page = 1, limit = 25, delivered = '', startDate = '', endDate = '' } = query
  const found = relayOf(service).messages.filter(
    message =>
      (['to', 'from', 'subject', 'origin'] as const).every(field =>
        message[field].toLowerCase().includes((query[field] ?? '').toLowerCase()),
      ) &&
      (!delivered || String(message.delivered) === delivered) &&
      message.created >= startDate &&
      message.created.slice(0, endDate.length) <= endDate,
  )
  const first = (Number(page) - 1) * Number(limit)
  const rows = found.slice(first, first + Number(limit)).map(logEntry)
  return { total: found.length, limit: Number(limit), emails: Object.fromEntries(rows.entries()) }
}

const hour = 60 * 60 * 1000
/** Returns when a period of the statistics begins, in milliseconds. */
function beginOf(time = 'all') {
  const today = timeText(Date.now()).slice(0, 10)
  const begins: Record<string, number | undefined> = {
    '1h': Date.now() - hour,
    '24h': Date.now() - 24 * hour,
    '7d': Date.now() - 7 * 24 * hour,
    day: Date.parse(today),
    month: Date.parse(`${today.slice(0, 7)}-01`),
  }
  // Billing cycles are calendar months here.
  return begins[time === 'billing' ? 'month' : time] ?? 0
}

/** Counts the messages for each value that `valueOf` returns. */
function countBy(messages: SentMessage[], valueOf: (message: SentMessage) => string) {
  const counts: Record<string, number> = {}
  for (const message of messages) counts[valueOf(message)] = (counts[valueOf(message)] ?? 0) + 1
  return counts
}

const isDelivered = ({ delivered }: SentMessage) => delivered === 1
const isBounced = ({ delivered }: SentMessage) => delivered === 0

function statistics(messages: SentMessage[]): MailStatsReport {
  return {
    usage: messages.length,
    currencySymbol: '$',
    cost: messages.length * 0.002,
    received: messages.length,
    sent: messages.filter(isDelivered).length,
    volume: {
      to: countBy(messages, ({ to }) => to),
      from: countBy(messages, ({ from }) => from),
      ip: countBy(messages, ({ origin }) => origin),
    },
  }
}

function deliverability(messages: SentMessage[], isByDomain: boolean) {
  const nameOf = ({ from }: SentMessage) => (isByDomain ? from.replace(/.*@/, '') : from) || 'unknown'
  const bounces = countBy(messages.filter(isBounced), nameOf)
  const arrivals = countBy(messages.filter(isDelivered), nameOf)
  const percentOf = (bounced: number, delivered: number) => (100 * bounced) / (bounced + delivered || 1)
  const [bounced, delivered] = [messages.filter(isBounced).length, messages.filter(isDelivered).length]
  return {
    col1: isByDomain ? 'Domain' : 'Sender',
    header: isByDomain ? 'Bounces by domain' : 'Bounces by sender',
    percent: percentOf(bounced, delivered),
    stat: { bounced, delivered },
    table_data: Object.keys({ ...bounces, ...arrivals }).map(name => {
      const [back, there] = [bounces[name] ?? 0, arrivals[name] ?? 0]
      return [name, String(back), String(there), percentOf(back, there).toFixed(2)]
    }),
  }
}

const delistEntry = ({ id, created, from, to, subject }: SentMessage): DelistEntry => ({
  Date: created,
  SMTPFrom: from,
  MessageId: textOf(id),
  Subject: subject,
  MimeRecipients: to,
})

function delisting(service: MailRecord): DelistReport {
  const relay = relayOf(service)
  const subjects = countBy(refusedMessages(relay, 'subject'), ({ from, subject }) => `${from} ${subject}`)
  return {
    local: refusedMessages(relay, 'local').map(delistEntry),
    twtrap: refusedMessages(relay, 'twtrap').map(delistEntry),
    subject: Object.keys(subjects).map(text => {
      const [fromemail = '', ...words] = text.split(' ')
      return { fromemail, headersubject: words.join(' ') }
    }),
  }
}

function saveAlert({ service, body, session }: ServiceCall<MailRecord>) {
  const { alerts } = relayOf(service)
  const [type, to] = [textOf(body.type), textOf(body.to)]
  if (!(type in alertTypes)) refuse('There are no such alerts.')
  if (!Number(body.value)) refuse('Please enter the amount as a number.', { as: 'text', status: 200 })
  if (!to.includes('@')) refuse('This is not an email address.', { as: 'errors' })

  const known = alerts.find(({ alert_id }) => alert_id === body.alert_id)
  const now = timeText(Date.now())
  const alert = known ?? mailAlert({ alert_id: session.provider.nextId(), alert_created: now })
  const enabled = isYes(body.enabled) ? '1' : '0'
  Object.assign(alert, { alert_type: type, alert_to: to, alert_value: Number(body.value) })
  Object.assign(alert, { alert_enabled: enabled, alert_updated: now })
  if (!known) alerts.push(alert)
  return { success: true }
}

function ruleOf(body: ServiceCall['body']) {
  const [type, data] = [textOf(body.type), textOf(body.data).trim()]
  if (!denyRuleTypes[type]) refuse('Please choose a type.')
  if (!data || /\s/.test(data)) refuse('An address has no blanks.', { as: 'numberedErrors' })
  if (['email', 'destination'].includes(type) && !data.includes('@')) refuse('This is not an email address.')
  return { type, data }
}

/** Removes an entry from a list. Refuses the request if there is no such entry. */
function removeFrom<Entry>(entries: Entry[], isWanted: (entry: Entry) => boolean) {
  const position = entries.findIndex(isWanted)
  if (position < 0) refuse('There is no such entry.', { status: 404 })
  entries.splice(position, 1)
  return { success: true }
}

export default {
  ...packageOrder(services, packages, (id, { services_name, services_cost }) =>
    mail({
      mail_id: id,
      mail_username: `mb${id}`,
      mail_ip: addressOf(id),
      repeat_invoices_cost: services_cost,
      services_name,
    }),
  ),
  ...serviceEndpoints(services, {
    'GET /': call => {
      const { service } = call
      return serviceDetails(call, {
        client_links: [...links, ...commonLinks],
        usage_count: statistics(
          relayOf(service).messages.filter(({ sentAt }) => sentAt >= beginOf('billing')),
        ).usage,
        extraInfoTables: {
          mail: {
            title: 'Connection Info',
            rows: [
              { desc: 'Server', value: 'relay.halvex.example' },
              { desc: 'Ports', value: '25, 587 and 2525 with TLS, 465 with SSL' },
              { desc: 'Username', value: service.mail_username },
              { desc: 'IP', value: service.mail_ip },
            ],
          },
        },
      })
    },
    'GET /log': searchLog,
    'GET /log/:message': ({ service, params }) => {
      const found = relayOf(service).messages.find(({ id }) => id === params.message)
      return found && { ...logEntry(found), attempts: found.attempts }
    },
    'GET /stats': ({ service, query }) =>
      statistics(relayOf(service).messages.filter(({ sentAt }) => sentAt >= beginOf(query.time))),
    'GET /deliverability': ({ service, query }) =>
      deliverability(relayOf(service).messages, query.filter_domain === '1'),
    'GET /delist': ({ service }) => delisting(service),
    'POST /delist': ({ service, body }) => {
      const sender = textOf(body.unblock)
      if (!relayOf(service).blocked.delete(sender)) refuse(`${sender} is not blocked.`, { as: 'text' })
      return { success: true }
    },
    'GET /alerts': ({ service }) => relayOf(service).alerts,
    'POST /alerts': saveAlert,
    'DELETE /alerts/:alert': ({ service, params }) =>
      removeFrom(relayOf(service).alerts, ({ alert_id }) => String(alert_id) === params.alert),
    'GET /rules': ({ service }) => relayOf(service).rules,
    'POST /rules': ({ service, body, session }) => {
      const rule = ruleOf(body)
      const created = timeText(Date.now())
      relayOf(service).rules.push(denyRule({ id: session.provider.nextId(), created, ...rule }))
      return { success: true }
    },
    'PUT /rules/:rule': ({ service, params, body }) => {
      const rule = relayOf(service).rules.find(({ id }) => String(id) === params.rule)
      return rule && { success: true, ...Object.assign(rule, ruleOf(body)) }
    },
    'DELETE /rules/:rule': ({ service, params }) =>
      removeFrom(relayOf(service).rules, ({ id }) => String(id) === params.rule),
  }),
} satisfies Endpoints
