import { maybe, must, oneOf, tableOf } from '@/core/api/readAs'

/** A part that can be chosen, unless its price isn't known. */
const part = { name: '', monthly_price: maybe(0) }

export type Bay = 'lff' | 'sff' | 'nve'
export type Bays = Record<Bay, number>
export const bayNames: [Bay, string][] = [
  ['lff', '3.5"'],
  ['sff', '2.5"'],
  ['nve', 'NVMe'],
]

const drive = { name: '', monthly_price: must(0), drive_type: must(oneOf<Bay>('lff', 'sff', 'nve')) }

/** A processor on offer, with the drive bays of its chassis, as far as they are told. */
const processor = { id: must(0), name: must(''), lff: maybe(0), sff: maybe(0), nve: maybe(0) }

/** A server that stands ready. */
const readyServer = { name: '', price: maybe(0) }

/** What the provider answers for the processor that was asked for. */
export const serverOptions = {
  cpu: 0,
  cpu_li: must([processor]),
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
  /** The chosen part by the option's name, and one drive, to begin with. */
  form_values: tableOf(0),
  /** Certain machines. */
  asset_servers: [{ id: must(0), ...readyServer }],
  /** Offers that a coupon opens. */
  buy_it_servers: [{ coupon: must(''), ...readyServer }],
  /** In percent. */
  cust_discount: 0,
}
export type ServerOptions = typeof serverOptions
export type Chosen = ServerOptions['form_values']
export type ReadyServer = (ServerOptions['asset_servers'] | ServerOptions['buy_it_servers'])[number]

/** The choices of one part each, in the order of the form. */
export const partNames = ['memory', 'bandwidth', 'ips', 'os', 'cp', 'raid'] as const

/** The parts that can be chosen for an option; memory depends on the processor. */
export const partsOf = ({ cpu, config_li }: ServerOptions, name: (typeof partNames)[number]) =>
  name === 'memory' ? (config_li.memory_li[cpu] ?? {}) : config_li[`${name}_li`]

export const drivesOf = ({ cpu, config_li }: ServerOptions) => config_li.hd_li[cpu] ?? {}

/** The bays of the chassis. One that isn't told is no limit: the provider judges the order. */
export function bayLimits({ cpu, cpu_li }: ServerOptions): Bays {
  const { lff = Infinity, sff = Infinity, nve = Infinity } = cpu_li.find(({ id }) => id === cpu) ?? {}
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

export const usedBaysOf = (options: ServerOptions, drives: number[]) =>
  usedBays(
    drives.flatMap(id => drivesOf(options)[id]?.drive_type ?? []),
    bayLimits(options),
  )

/** Whether the chassis has room for one more drive of a model. */
export function hasRoom(options: ServerOptions, drives: number[], id: number) {
  const bay = drivesOf(options)[id]?.drive_type
  return bay !== undefined && usedBaysOf(options, drives)[bay] < bayLimits(options)[bay]
}

/** What a server costs a month; nothing where the price of something in it isn't known. */
export function priceOf(options: ServerOptions, chosen: Chosen, drives: number[]) {
  const models = drivesOf(options)
  const parts = partNames.flatMap(name => {
    const id = chosen[name]
    return (id && partsOf(options, name)[id]) || []
  })
  const prices = [
    options.config_li.cpu_li[options.cpu]?.monthly_price,
    ...[...parts, ...drives.flatMap(id => models[id] ?? [])].map(({ monthly_price }) => monthly_price),
  ]
  if (!prices.every(price => price !== undefined)) return undefined
  const total = prices.reduce((sum, price) => sum + price, 0)
  const discount = (total * Math.max(options.cust_discount, 0)) / 100
  return { total, discount, net: total - discount }
}
