import { asList, asRecord } from '@/core/api/answers'

/** Sends a notice as soon as an amount reaches a value. */
export interface MailAlert {
  alert_id: number | string
  alert_type: string
  alert_value: number | string
  alert_to: string
  alert_enabled: boolean | number | string | null
  alert_created: string
  alert_updated: string
}

/** The alerts, and what there can be alerts of: the types with their labels. */
export interface AlertList {
  alerts: MailAlert[]
  types: Record<string, string>
}

/** Some answers are the bare list; then no more types are known than it has. */
export function readAlerts(answer: AlertList | MailAlert[] | null): AlertList {
  const { alerts, types } = Array.isArray(answer) ? { alerts: answer, types: {} } : asRecord(answer, 'alerts')
  const rows = asList(alerts)
  const used = Object.fromEntries(rows.map(({ alert_type }) => [alert_type, alert_type]))
  return { alerts: rows, types: { ...used, ...types } }
}
