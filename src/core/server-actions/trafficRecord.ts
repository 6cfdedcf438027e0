export type Metric = 'bits' | 'bytes'

/** A time and what went through in it. */
type Point = [time: string, amount: number]

interface InOut<Amount = number> {
  in?: Amount
  out?: Amount
}

/** Any part may be missing. Amounts and rates are in bytes. */
export interface TrafficRecord {
  data?: { name: string; data?: Point[] }[]
  history?: { hour?: { data?: Point[] }; day?: { data?: Point[] } }
  totals?: Partial<Record<'day' | 'month' | 'year' | 'all', InOut>>
  usage?: { current?: InOut; average?: InOut<{ value?: number }>; peak?: InOut }
}

const scales = [
  { above: 1024 ** 3, sign: 'G' },
  { above: 1024 ** 2, sign: 'M' },
  { above: 1024, sign: 'K' },
]

/** An amount of bytes as the customer wants to read it; a rate is one of each second. */
export function formatTraffic(value: number | undefined, metric: Metric, isRate = false) {
  const bytes = typeof value === 'number' ? value : 0
  const [factor, unit] = metric === 'bits' ? [8, 'Bits'] : [1, 'Bytes']
  const scale = scales.find(({ above }) => bytes > above)
  const amount = ((bytes / (scale?.above ?? 1)) * factor).toFixed(2)
  return `${amount} ${scale?.sign ?? ''}${unit}${isRate ? '/s' : ''}`
}

const timesOf = (points: Point[]) => points.map(([time]) => time)
const amountsOf = (points: Point[]) => points.map(([, amount]) => amount)

/** What the three charts draw; nothing while the record lacks a part. */
export function chartsOf({ data, history }: TrafficRecord, t: (key: string) => string) {
  const [first, second] = data ?? []
  const [incoming, outgoing] = [first?.data, second?.data]
  const [hours, days] = [history?.hour?.data, history?.day?.data]
  if (!first || !second || !incoming || !outgoing || !hours || !days) return []

  const single = (key: string, points: Point[], colour: string) => ({
    title: t(`vps.trafficUsage.${key}`),
    labels: timesOf(points),
    lines: [{ label: t(`vps.trafficUsage.${key}`), values: amountsOf(points), colour }],
  })
  return [
    {
      title: t('vps.trafficUsage.todayUsage'),
      labels: timesOf(incoming),
      lines: [
        { label: first.name, values: amountsOf(incoming), colour: 'rgba(54,162,235,1)' },
        { label: second.name, values: amountsOf(outgoing), colour: 'rgba(255,206,86,1)' },
      ],
    },
    single('hourlyUsage', hours, 'rgba(75,192,192,1)'),
    single('dailyUsage', days, 'rgba(153,102,255,1)'),
  ]
}
