import { isRecord } from '@/core/api/answers'
import { anything, maybe, must, oneOf, readAnswer, readBy, tableOf, type Read } from '@/core/api/readAs'
import { asText } from '@/core/services/list/serviceRows'

/** A part to choose from. A server with a part whose price is unknown can't be ordered. */
const part = { name: '', monthly_price: maybe(0) }

export type Bay = 'lff' | 'sff' | 'nve'
export type Bays = Record<Bay, number>
export const bayNames: [Bay, string][] = [
  ['lff', '3.5"'],
  ['sff', '2.5"'],
  ['nve', 'NVMe'],
]

const drive = { ...part, drive_type: oneOf<Bay>('lff', 'sff', 'nve') }

/** An available processor, with the number of drive bays in its chassis, if known. */
const processor = { id: must(''), name: '', lff: maybe(0), sff: maybe(0), nve: maybe(0) }

/** Reads the processors from a list or from an object with their ids as keys. The provider sends either. */
const processors = readBy(value =>
  readAnswer(
    [processor],
    isRecord(value)
      ? Object.entries(value).map(([id, entry]) => ({ id, ...(isRecord(entry) && entry) }))
      : value,
  ),
)

/** A pre-built server. */
const readyServer = { name: '', price: maybe(0) }

/** The response with the options for the requested processor. */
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
    /** By processor id, like `hd_li`. */
    memory_li: tableOf(tableOf(part)),
    hd_li: tableOf(tableOf(drive)),
  }),
  /** The preselected ids by option, including one drive. Unchanged options are sent back as they came. */
  form_values: readBy((values): Record<string, unknown> => (isRecord(values) ? values : {})),
  /** Individual machines in stock. */
  asset_servers: [{ id: must(''), ...readyServer }],
  /** Offers that need a coupon. */
  buy_it_servers: [{ coupon: must(''), ...readyServer }],
  /** In percent. */
  cust_discount: 0,
}
export type ServerOptions = Read<typeof serverOptions>
export type Chosen = ServerOptions['form_values']
export type ReadyServer = (ServerOptions['asset_servers'] | ServerOptions['buy_it_servers'])[number]

/** The options with a single choice, in the order of the form. */
export const partNames = ['memory', 'bandwidth', 'ips', 'os', 'cp', 'raid'] as const

/** Converts a key of `config_li` to the id of the part: object keys are always strings, even for numeric ids. */
export const idFrom = (key: string) => (/^\d+$/.test(key) ? Number(key) : key)
export type DriveId = ReturnType<typeof idFrom>

/** Returns the processor that the options are for. */
export const processorOf = ({ cpu, cpu_li }: ServerOptions) => cpu_li.find(({ id }) => id === asText(cpu))

/** Returns the parts to choose from for an option. The memory depends on the processor. */
export const partsOf = ({ cpu, config_li }: ServerOptions, name: (typeof partNames)[number]) =>
  name === 'memory' ? (config_li.memory_li[asText(cpu)] ?? {}) : config_li[`${name}_li`]

export const drivesOf = ({ cpu, config_li }: ServerOptions) => config_li.hd_li[asText(cpu)] ?? {}

/** Returns the number of bays in the chassis. If unknown, there is no limit: the provider checks the order anyway. */
export function bayLimits(options: ServerOptions): Bays {
  const { lff = Infinity, sff = Infinity, nve = Infinity } = processorOf(options) ?? {}
  return { lff, sff, nve }
}

/** Counts the occupied bays. If a chassis has as many 3.5" bays as 2.5" bays, both sizes share them. */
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

/** Whether the chassis has room for another drive of this model. */
export function hasRoom(options: ServerOptions, drives: DriveId[], id: DriveId) {
  const model = drivesOf(options)[id]
  if (!model?.drive_type) return Boolean(model)
  return usedBaysOf(options, drives)[model.drive_type] < bayLimits(options)[model.drive_type]
}

/** Returns the monthly price of a server. Parts without a price are missing from it, and named in `unpriced`. */
export function priceOf(options: ServerOptions, chosen: Chosen, drives: DriveId[]) {
  const cpu = asText(options.cpu)
  const find = (parts: Record<string, Read<typeof part>>, key: string) =>
    parts[key] ? [{ ...parts[key], name: parts[key].name || key }] : []
  const contents = [
    { name: processorOf(options)?.name || cpu, monthly_price: options.config_li.cpu_li[cpu]?.monthly_price },
    // The id 0 means "none".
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
