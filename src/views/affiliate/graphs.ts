import { asRecord } from '@/core/api/answers'
import type { ChartLine } from '@/core/widgets/chartLine'

export interface Graph {
  labels: string[]
  lines: ChartLine[]
}

/** Numbers by date; where there are none it may come as an empty list. */
type Figures = Record<string, number | string> | []

const palette = [
  'rgba(255, 99, 132, 1)',
  'rgba(54, 162, 235, 1)',
  'rgba(255, 206, 86, 1)',
  'rgba(75, 192, 192, 1)',
  'rgba(153, 102, 255, 1)',
  'rgba(255, 159, 64, 1)',
]

function lineOf(label: string, figures: Figures, position: number): ChartLine {
  const values = Object.values(figures).map(Number)
  // Texts in their place tell what is wrong.
  const refusal: unknown = figures
  if (values.some(Number.isNaN)) throw refusal
  return { label, values, colour: palette[position % palette.length] ?? '' }
}

/** One line for each status. The first one's dates hold for all, by position. */
export function salesGraph(answer: Record<string, Figures> | null): Graph {
  const sales = asRecord(answer, 'default')
  return {
    labels: Object.keys(sales.default ?? {}),
    lines: Object.entries(sales).map(([status, figures], position) => lineOf(status, figures, position)),
  }
}

export function trafficGraph(answer: Figures | null): Graph {
  const isEmptyList = Array.isArray(answer) && !answer.length
  const visits = isEmptyList ? {} : asRecord(answer)
  return { labels: Object.keys(visits), lines: [lineOf('Website Traffic', visits, 0)] }
}
