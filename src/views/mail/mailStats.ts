import { maybe, tableOf, type Read } from '@/core/api/readAs'
import type { ChartSlice } from '@/core/widgets/chartSlice'

/** The number of messages by address. An empty text stands for an unknown address. */
const volume = tableOf(0)
export type Volume = Read<typeof volume>

export const mailStatsReport = {
  usage: maybe(0),
  currencySymbol: '',
  cost: maybe(0),
  /** The number of messages that the relay received from the customer, and how many of them it delivered. */
  received: maybe(0),
  sent: maybe(0),
  volume: { to: volume, from: volume, ip: volume },
}
export type MailStatsReport = Read<typeof mailStatsReport>

export const timeRanges = {
  all: 'All Time',
  billing: 'Billing Cycle',
  month: 'This Month',
  '7d': '7 Days',
  '24h': '24 Hours',
  day: 'Today',
  '1h': '1 Hour',
}

export const nameOf = (address: string) => address || 'unknown'

const colours = [
  '#008FFB',
  '#00E396',
  '#FEB019',
  '#FF4560',
  '#775DD0',
  '#3F51B5',
  '#546E7A',
  '#D4526E',
  '#8D5B4C',
  '#F86624',
]

/** Returns the nine busiest addresses, and a tenth slice for all others, even if there is only one. */
export function slicesOf(volume: Volume): ChartSlice[] {
  const entries = Object.entries(volume)
    .map(([address, count]) => ({ label: nameOf(address).slice(0, 35), value: count }))
    .sort((a, b) => b.value - a.value)
  const others = entries.slice(9)
  const slices = entries.slice(0, 9)
  if (others.length) {
    slices.push({ label: 'Other', value: others.reduce((total, { value }) => total + value, 0) })
  }
  return slices.map((slice, position) => ({ ...slice, colour: colours[position] ?? '' }))
}
