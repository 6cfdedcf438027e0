import type { DeliveryAnswer } from './mailMessage'

/** The meaning of common SMTP status codes and phrases, with advice for the sender. The first match counts. */
const meanings: [sign: RegExp, reason: string, advice: string][] = [
  [
    /sender (is |was )?blocked/i,
    'The sender was blocked.',
    'Once the sender is free, send the message again.',
  ],
  // Has to come before the errors about the recipient, which match some of the same phrases.
  [
    /\b[45]\.1\.[78]\b|sender (address )?(rejected|denied)/i,
    "The recipient's server does not know the sender's address.",
    'Send from an address that takes answers, on a domain of your own.',
  ],
  [
    /\b[45]\.1\.(0|1|3|6)\b|(user|recipient|mailbox) (unknown|not found)|no such (user|recipient|mailbox)|address rejected: access denied/i,
    "The recipient's address does not exist.",
    'Check it for a typing error, or take it off your list.',
  ],
  [
    /\b[45]\.(1\.2|1\.10|4\.4)\b|(domain|host) not found/i,
    "The recipient's domain does not exist or takes no mail.",
    'Check what stands behind the @ for a typing error.',
  ],
  [
    /\b[45]\.2\.1\b|(mailbox|account) (is )?disabled/i,
    "The recipient's mailbox is closed.",
    'Ask for another address, or take this one off your list.',
  ],
  [
    /\b[45]\.2\.2\b|(mailbox|quota) (is )?(full|exceeded)|over quota/i,
    "The recipient's mailbox is full.",
    'Send the message again later, or reach the recipient in another way.',
  ],
  [
    /\b[45]\.(2\.3|3\.4)\b|too (large|big)/i,
    "The message is too large for the recipient's server.",
    'Make its attachments smaller, or send links to them.',
  ],
  [
    /\b[45]\.4\.\d+\b|timed? ?out|connection refused/i,
    "The recipient's server could not be reached.",
    'Send the message again later; if that fails too, reach the recipient in another way.',
  ],
  [
    /\b[45]\.7\.2\d\b|\b(spf|dkim|dmarc)\b/i,
    "The recipient's server could not make sure that the message comes from you.",
    "Check the SPF, DKIM and DMARC records of the sender's domain.",
  ],
  [
    /\b4\.7\.\d+\b|gr[ea]ylist|rate limit|too many/i,
    "The recipient's server lets mail of new or busy senders wait.",
    'Send fewer messages at a time.',
  ],
  [
    /\b5\.7\.\d+\b|spam|block(ed|list)|policy/i,
    'The message was taken for unwanted mail.',
    'Write only to people who expect it, and check its subject, links and attachments.',
  ],
]

/** Explains the delivery status of a message, with advice for its sender. */
export function explainDelivery({ delivered, code, response }: DeliveryAnswer) {
  // Remove IP addresses, because their parts look like status codes: "104.5.1.1" contains "5.1.1".
  const answer = `${code} ${response}`.replace(/\d+(\.\d+){3}/g, '')
  const [, reason, advice] = meanings.find(([sign]) => sign.test(answer)) ?? []
  const outcomes: Record<string, string | undefined> = {
    new: 'The relay has taken the message and is about to deliver it.',
    0: `${reason ?? "The recipient's server refused the message."} ${advice ?? 'Its answer says why.'}`,
    1: "The recipient's server has taken the message.",
    2: `${reason ?? "The recipient's server did not take the message yet."} The relay tries again by itself.`,
  }
  return outcomes[delivered] ?? ''
}
