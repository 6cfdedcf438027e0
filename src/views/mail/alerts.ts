import { isRecord } from '@/core/api/answers'
import { must, readAnswer, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'

/** Any value counts as enabled, except "0", "no", "off", "false" and an empty or missing one. */
const isEnabled = (value: unknown) => value === true || !/^(0|no|off|false)?$/i.test(readAs('', value).trim())

/** An alert: the relay sends a notice as soon as an amount reaches `alert_value`. */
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

/** The types of alerts and their labels, used if the provider doesn't send any. */
export const alertTypes: Record<string, string> = {
  usage: 'Messages in a billing cycle',
  cost: 'Cost of a billing cycle',
  bounces: 'Bounced messages in an hour',
}

const withTypes = { alerts: must([mailAlert]), types: tableOf('') }

/** Reads the alerts and the available types with their labels. Some responses are just the list of alerts. */
export const alertList = readBy(answer => {
  const isBare = !isRecord(answer) || !('alerts' in answer)
  const { alerts, types } = readAnswer(withTypes, isBare ? { alerts: answer } : answer)
  const used = Object.fromEntries(alerts.map(({ alert_type }) => [alert_type, alert_type]))
  return { alerts, types: { ...used, ...(Object.keys(types).length ? types : alertTypes) } }
})
