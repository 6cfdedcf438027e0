import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { orEmpty, readAnswer, readAs, readBy, tableOf } from '@/core/api/readAs'
import type { ChartLine } from '@/core/widgets/chartLine'

export interface Graph {
  labels: string[]
  lines: ChartLine[]
}

const palette = [
  'rgba(255, 99, 132, 1)',
  'rgba(54, 162, 235, 1)',
  'rgba(255, 206, 86, 1)',
  'rgba(75, 192, 192, 1)',
  'rgba(153, 102, 255, 1)',
  'rgba(255, 159, 64, 1)',
]

const lineOf = (label: string, figures: Record<string, number>, position = 0): ChartLine => ({
  label,
  values: Object.values(figures),
  colour: palette[position % palette.length] ?? '',
})

const numbers = tableOf(0)
/** Numbers by date. An unreadable number becomes 0, because lines and dates are matched by position. */
const figures = readBy(answer => {
  readAnswer(orEmpty(numbers), answer)
  return readAs(tableOf(readBy(value => readAs(0, value))), answer)
})
const figuresByStatus = tableOf(figures)

/** One line per status. All lines use the dates of the status `default`, by position. */
export const salesGraph = readBy((answer): Graph | undefined => {
  const sales = readAs(figuresByStatus, answer)
  return (
    sales.default && {
      labels: Object.keys(sales.default),
      lines: Object.entries(sales).map(([status, sold], position) => lineOf(status, sold, position)),
    }
  )
})

export const trafficGraph = readBy((answer): Graph => {
  const visits = readAnswer(figures, answer)
  return { labels: Object.keys(visits), lines: [lineOf('Website Traffic', visits)] }
})

const addressOf = (graph: string, days: number) => `${apiAddress('affiliate', graph)}?days=${days}`

export const loadSalesGraph = (days: number) => apiClient.get(addressOf('sales_graph', days), salesGraph)

export const loadTrafficGraph = (days: number) =>
  apiClient.get(addressOf('traffic_graph', days), trafficGraph)
