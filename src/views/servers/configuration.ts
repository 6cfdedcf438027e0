import { isRecord } from '@/core/api/answers'
import { anything, maybe, must, oneOf, readAnswer, readBy, tableOf, type Read } from '@/core/api/readAs'
import { asText } from '@/core/services/list/serviceRows'

/** A part that can be chosen. While its price isn't known, a server with it can't be ordered. */
const part = { name: '', monthly_price: maybe(0) }

export type Bay = 'lff' | 'sff' | 'nve'
export type Bays = Record<Bay, number>
export const bayNames: [Bay, string][] = [
  ['lff', '3.5"'],
  ['sff', '2.5"'],
  ['nve', 'NVMe'],
]

const drive = { ...part, drive_type: oneOf<Bay>('lff', 'sff', 'nve') }

/** A processor on offer, with the drive bays of its chassis, as far as they are told. */
const processor = { id: must(''), name: '', lff: maybe(0), sff: maybe(0), nve: maybe(0) }

/** They come as a list, or by their ids, as the catalogue's parts do. */
const processors = readBy(value =>
  readAnswer(
    [processor],
    isRecord(value)
      ? Object.entries(value).map(([id, entry]) => ({ id, ...(isRecord(entry) && entry) }))
      : value,
  ),
)

/** A server that stands ready. */
const readyServer = { name: '', price: maybe(0) }

/** What the provider answers for the processor that was asked for. */
export const serverOptions = {
  cpu: anything,
  cpu_li: must(processors),
  config_li: must({
    cpu_li: tableOf(part),
    bandwidth_li: tableOf(part),
    ips_li: tableOf(part),
    os_li: tableOf(part),
    cp_li: tableOf(part),
    raid_li: tableOf(part),
    /** By processor. */
    memory_li: tableOf(tableOf(part)),
    hd_li: tableOf(tableOf(drive)),
  }),
  /** By the option's name the id of the part to begin with, and one drive's. The order sends them all back as they came. */
  form_values: readBy((values): Record<string, unknown> => (isRecord(values) ? values : {})),
  /** Certain machines. */
  asset_servers: [{ id: must(''), ...readyServer }],
  /** Offers that a coupon opens. */
  buy_it_servers: [{ coupon: must(''), ...readyServer }],
  /** In percent. */
  cust_discount: 0,
}
export type ServerOptions = Read<typeof serverOptions>
export type Chosen = ServerOptions['form_values']
export type ReadyServer = (ServerOptions['asset_servers'] | ServerOptions['buy_it_servers'])[number]

/** The choices of one part each, in the order of the form. */
export const partNames = ['memory', 'bandwidth', 'ips', 'os', 'cp', 'raid'] as const

/** What the customer chooses has the id under which it stands in the catalogue, where every number is a text. */
export const idFrom = (key: string) => (/^\d+$/.test(key) ? Number(key) : key)
export type DriveId = ReturnType<typeof idFrom>

/** The processor that the answer is about. */
export const processorOf = ({ cpu, cpu_li }: ServerOptions) => cpu_li.find(({ id }) => id === asText(cpu))

/** The parts that can be chosen for an option; memory depends on the processor. */
export const partsOf = ({ cpu, config_li }: ServerOptions, name: (typeof partNames)[number]) =>
  name === 'memory' ? (config_li.memory_li[asText(cpu)] ?? {}) : config_li[`${name}_li`]

export const drivesOf = ({ cpu, config_li }: ServerOptions) => config_li.hd_li[asText(cpu)] ?? {}

/** The bays of the chassis. One that isn't told is no limit: the provider judges the order. */
export function bayLimits(options: ServerOptions): Bays {
  const { lff = Infinity, sff = Infinity, nve = Infinity } = processorOf(options) ?? {}
  return { lff, sff, nve }
}

/** The bays that drives take. Where a chassis has as many large bays as small ones, they are the same bays. */
export function usedBays(drives: Bay[], limits: Bays): Bays {
  const count = (...bays: Bay[]) => drives.filter(bay => bays.includes(bay)).length
  const isShared = limits.lff === limits.sff
  return {
    lff: isShared ? count('lff', 'sff') : count('lff'),
    sff: isShared ? count('lff', 'sff') : count('sff'),
    nve: count('nve'),
  }
}

export const usedBaysOf = (options: ServerOptions, drives: DriveId[]) =>
  usedBays(
    drives.flatMap(id => drivesOf(options)[id]?.drive_type ?? []),
    bayLimits(options),
  )

/** Whether the chassis has room for one more drive of a model. */
export function hasRoom(options: ServerOptions, drives: DriveId[], id: DriveId) {
  const model = drivesOf(options)[id]
  if (!model?.drive_type) return Boolean(model)
  return usedBaysOf(options, drives)[model.drive_type] < bayLimits(options)[model.drive_type]
}

/** What a server costs a month. Where the price of something in it isn't known, it has none, and `unpriced` names that. */
export function priceOf(options: ServerOptions, chosen: Chosen, drives: DriveId[]) {
  const cpu = asText(options.cpu)
  const find = (parts: Record<string, Read<typeof part>>, key: string) =>
    parts[key] ? [{ ...parts[key], name: parts[key].name || key }] : []
  const contents = [
    { name: processorOf(options)?.name || cpu, monthly_price: options.config_li.cpu_li[cpu]?.monthly_price },
    // The id 0 stands for nothing.
    ...partNames.flatMap(name => {
      const key = asText(chosen[name])
      return Number(key) === 0 ? [] : find(partsOf(options, name), key)
    }),
    ...drives.flatMap(id => find(drivesOf(options), String(id))),
  ]
  const unpriced = contents.flatMap(({ name, monthly_price }) => (monthly_price === undefined ? name : []))
  const total = contents.reduce((sum, { monthly_price = 0 }) => sum + monthly_price, 0)
  const discount = (total * Math.max(options.cust_discount, 0)) / 100
  return { total, discount, net: total - discount, unpriced: [...new Set(unpriced)] }
}
