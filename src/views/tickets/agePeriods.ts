/** How old a ticket's last activity may be: a number of days, or any. */
export const agePeriods = [
  { value: '30', label: 'tickets.list.last30Days' },
  { value: '90', label: 'tickets.list.last90Days' },
  { value: '365', label: 'tickets.list.last1Year' },
  { value: '1825', label: 'tickets.list.last5Years' },
  { value: 'all', label: 'tickets.list.allTime' },
]

export const usualPeriod = '30'

/** As it stands in an address, which leaves the usual one out. */
export const periodInAddress = (period: string) => (period === usualPeriod ? undefined : period)
