import { anything, inOrder, maybe, readAs, readBy, type Read } from '@/core/api/readAs'

export type Metric = 'bits' | 'bytes'

type Point = [time: string, amount: number]
const point = readBy((entry = []): Point => {
  const [time, amount] = readAs(inOrder(anything), entry)
  return [readAs('', time), readAs(0, amount)]
})
const line = { name: '', data: [point] }
const period = maybe({ data: [point] })
const inOut = { in: maybe(0), out: maybe(0) }

/** Amounts are in bytes, and rates in bytes per second. */
export const trafficRecord = {
  data: [line],
  history: { hour: period, day: period },
  totals: { day: inOut, month: inOut, year: inOut, all: inOut },
  usage: { current: inOut, average: { in: { value: maybe(0) }, out: { value: maybe(0) } }, peak: inOut },
}
export type TrafficRecord = Read<typeof trafficRecord>

const scales = [
  { above: 1024 ** 3, sign: 'G' },
  { above: 1024 ** 2, sign: 'M' },
  { above: 1024, sign: 'K' },
]

/** Formats a number of bytes, or of bytes per second for a rate. An unknown number becomes a dash. */
export function formatTraffic(bytes: number | undefined, metric: Metric, isRate = false) {
  if (bytes === undefined) return '–'
  const [factor, unit] = metric === 'bits' ? [8, 'Bits'] : [1, 'Bytes']
  const scale = scales.find(({ above }) => bytes > above)
  const amount = ((bytes / (scale?.above ?? 1)) * factor).toFixed(2)
  return `${amount} ${scale?.sign ?? ''}${unit}${isRate ? '/s' : ''}`
}

const timesOf = (points: Point[]) => points.map(([time]) => time)
const amountsOf = (points: Point[]) => points.map(([, amount]) => amount)

/** Returns the data of the three charts, or none if the record is incomplete. */
export function chartsOf({ data, history }: TrafficRecord, t: (key: string) => string) {
  const [incoming, outgoing] = data
  const { hour, day } = history
  if (!incoming || !outgoing || !hour || !day) return []

  const single = (key: string, points: Point[], colour: string) => ({
    title: t(`vps.trafficUsage.${key}`),
    labels: timesOf(points),
    lines: [{ label: t(`vps.trafficUsage.${key}`), values: amountsOf(points), colour }],
  })
  return [
    {
      title: t('vps.trafficUsage.todayUsage'),
      labels: timesOf(incoming.data),
      lines: [
        { label: incoming.name, values: amountsOf(incoming.data), colour: 'rgba(54,162,235,1)' },
        { label: outgoing.name, values: amountsOf(outgoing.data), colour: 'rgba(255,206,86,1)' },
      ],
    },
    single('hourlyUsage', hour.data, 'rgba(75,192,192,1)'),
    single('dailyUsage', day.data, 'rgba(153,102,255,1)'),
  ]
}
