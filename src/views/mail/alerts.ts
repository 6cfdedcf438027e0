import { isRecord } from '@/core/api/answers'
import { must, readAnswer, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'

/** Whatever stands there says yes, but for the ways to write a no. */
const isEnabled = (value: unknown) => value === true || !/^(0|no|off|false)?$/i.test(readAs('', value).trim())

/** Sends a notice as soon as an amount reaches a value. */
const mailAlert = {
  alert_id: must(0),
  alert_type: '',
  alert_value: '',
  alert_to: '',
  alert_enabled: readBy(isEnabled),
  alert_created: '',
  alert_updated: '',
}
export type MailAlert = Read<typeof mailAlert>

/** What there can be alerts of, where the provider doesn't tell. */
export const alertTypes: Record<string, string> = {
  usage: 'Messages in a billing cycle',
  cost: 'Cost of a billing cycle',
  bounces: 'Bounced messages in an hour',
}

const withTypes = { alerts: must([mailAlert]), types: tableOf('') }

/** The alerts, and the types that there are, with their labels. Some answers are the bare list. */
export const alertList = readBy(answer => {
  const isBare = !isRecord(answer) || !('alerts' in answer)
  const { alerts, types } = readAnswer(withTypes, isBare ? { alerts: answer } : answer)
  const used = Object.fromEntries(alerts.map(({ alert_type }) => [alert_type, alert_type]))
  return { alerts, types: { ...used, ...(Object.keys(types).length ? types : alertTypes) } }
})
