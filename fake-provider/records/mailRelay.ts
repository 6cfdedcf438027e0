import type { MailAlert } from '@/views/mail/alerts'
import type { DenyRule } from '@/views/mail/denyRules'
import type { MailLogEntry } from '@/views/mail/mailMessage'
import type { Sent } from '../provider'
import { mail, type MailRecord } from './mail'

interface Answer {
  delivered: null | 0 | 1 | 2
  code: number | string
  response: string
}
type Block = 'local' | 'twtrap' | 'subject'

export interface SentMessage extends Omit<MailLogEntry, keyof Answer>, Answer {
  /** In milliseconds, for the statistics of a period. */
  sentAt: number
  attempts: (Answer & { time: string })[]
}

interface Relay {
  /** Newest first. */
  messages: SentMessage[]
  /** The kind of block, by the sender's address. */
  blocked: Map<string, Block>
  alerts: Sent<MailAlert>[]
  rules: DenyRule[]
}

const delivered: Answer = { delivered: 1, code: 250, response: '2.0.0 Ok: queued' }
const busy: Answer = { delivered: 2, code: 451, response: '4.7.1 Greylisted, please try again later' }
const full: Answer = { delivered: 2, code: 452, response: '4.2.2 The mailbox is full' }
const unknown: Answer = { delivered: 0, code: 550, response: '5.1.1 User unknown' }
const lost: Answer = { delivered: 0, code: 550, response: '5.1.2 Domain not found' }
const spam: Answer = { delivered: 0, code: 554, response: '5.7.1 Message rejected as spam' }
const unproven: Answer = { delivered: 0, code: 550, response: '5.7.26 DMARC check failed' }
const refused: Answer = { delivered: 0, code: 554, response: '5.7.1 Sender blocked by the relay' }

/** The responses of each recipient's mail server, one for each delivery attempt. */
const recipients: [address: string, ...answers: Answer[]][] = [
  ['office@bakery.example', busy, delivered],
  ['dan@mailbox.example', full],
  ['former.colleague@customer.example', unknown],
  ['gus@freemail.example', spam],
  ['ivo@typing-eror.example', lost],
  ['jo@studio.example', busy, busy, delivered],
  ['kai@bank.example', unproven],
  ['mia@a-company-with-a-very-long-name.example', delivered],
  ...['anna', 'ben', 'clara', 'emil', 'fay', 'hana', 'lena', 'max', 'nora', 'otto', 'pia', 'rosa', 'sam'].map(
    (name): [string, Answer] => [`${name}@customer.example`, delivered],
  ),
  ...['orders', 'press', 'office', 'info', 'events', 'studio', 'team', 'hello'].map(
    (name): [string, Answer] => [`${name}@wholesale.example`, delivered],
  ),
]

const senders: [address: string, subject: string][] = [
  ['shop@sample.example', 'Your order has been shipped'],
  ['invoices@sample.example', 'Your invoice of this month'],
  ['shop@sample.example', 'Thank you for your order'],
  ['support@sample.example', 'Re: How do I return a parcel?'],
  ['newsletter@sample-shop.example', 'New in our shop'],
  ['shop@sample.example', 'Please rate your purchase'],
  ['survey@sample-shop.example', 'Two questions about our service'],
  ['invoices@sample.example', 'Payment reminder'],
  ['offers@sample-shop.example', 'You have WON a voucher'],
  ['', 'Undelivered mail returned to sender'],
  ['shop@sample.example', 'Your parcel waits for you'],
]

const origins = ['203.0.113.12', '203.0.113.12', '203.0.113.14', '198.51.100.8', '203.0.113.12']

export const mailAlert = (changes: Sent<MailAlert> = {}): Sent<MailAlert> => ({
  alert_id: 71,
  alert_type: 'usage',
  alert_value: 5000,
  alert_to: 'kim@example.com',
  alert_enabled: 1,
  alert_created: '2026-10-02 09:15:00',
  alert_updated: '2026-11-20 16:40:00',
  ...changes,
})

export const denyRule = (changes: Partial<DenyRule> = {}): DenyRule => ({
  id: 81,
  created: '2026-11-04 11:30:00',
  type: 'startswith',
  data: 'bounce-',
  ...changes,
})

const minute = 60_000
export const timeText = (time: number) => new Date(time).toISOString().slice(0, 19).replace('T', ' ')

/** Returns a message's age. There are many messages today and fewer on earlier days, over most of a year. */
const ageOf = (position: number) => (2 * position + position ** 2 / 50 + 1) * minute

/** Senders that have been blocked for the last three days. */
const blocks: [sender: string, block: Block][] = [
  ['newsletter@sample-shop.example', 'local'],
  ['survey@sample-shop.example', 'twtrap'],
  ['offers@sample-shop.example', 'subject'],
]
const isRefused = (from: string, sentAt: number, now: number) =>
  blocks.some(([sender]) => sender === from) && now - sentAt < 3 * 24 * 60 * minute

function message(position: number, now: number): SentMessage {
  const pick = <Sample>(samples: Sample[], stride: number) =>
    samples[(position * stride) % samples.length] as Sample
  const [to, ...answers] = pick(recipients, 5)
  const [from, subject] = pick(senders, 3)
  const sentAt = now - ageOf(position)

  // The newest message is still waiting for its first attempt, and some others for their next one.
  const attempts = (isRefused(from, sentAt, now) ? [refused] : answers)
    .map((answer, tries) => ({ ...answer, at: sentAt + (tries * 15 + 0.1) * minute }))
    .filter(({ at }) => position > 0 && at < now)
    .map(({ at, ...answer }) => ({ time: timeText(at), ...answer }))
  const { delivered, code, response } = attempts.at(-1) ?? { delivered: null, code: '', response: '' }
  return {
    id: `m${(1_000_000 - position).toString(36)}`,
    created: timeText(sentAt),
    ...{ to, from, subject, origin: pick(origins, 1), delivered, code, response, attempts, sentAt },
  }
}

const relays = new WeakMap<MailRecord, Relay>()

/** Returns a relay's data: thousands of messages for the sample service, nothing for a newly ordered one. */
export function relayOf(service: MailRecord): Relay {
  const isSample = service.mail_id === mail().mail_id
  const now = Date.now()
  const relay = relays.get(service) ?? {
    messages: Array.from({ length: isSample ? 4200 : 0 }, (_, position) => message(position, now)),
    blocked: new Map(isSample ? blocks : []),
    alerts: isSample ? [mailAlert()] : [],
    rules: isSample ? [denyRule()] : [],
  }
  relays.set(service, relay)
  return relay
}

/** Returns the refused messages of senders who still have this kind of block. */
export const refusedMessages = ({ messages, blocked }: Relay, block: Block) =>
  messages.filter(({ from, response }) => response === refused.response && blocked.get(from) === block)
