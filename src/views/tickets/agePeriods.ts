/** The choices of the age filter: the days since a ticket's last activity, or all. */
export const agePeriods = [
  { value: '30', label: 'tickets.list.last30Days' },
  { value: '90', label: 'tickets.list.last90Days' },
  { value: '365', label: 'tickets.list.last1Year' },
  { value: '1825', label: 'tickets.list.last5Years' },
  { value: 'all', label: 'tickets.list.allTime' },
]

export const usualPeriod = '30'

/** Returns a period's query parameter. The default period has none. */
export const periodInAddress = (period: string) => (period === usualPeriod ? undefined : period)
