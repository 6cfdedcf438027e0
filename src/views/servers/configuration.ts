/** Prices come as numbers or as decimal texts. */
type Price = number | string

export interface ServerPart {
  name: string
  monthly_price: Price
}

export type Bay = 'lff' | 'sff' | 'nve'
export type Bays = Record<Bay, number>

export interface Drive extends ServerPart {
  drive_type: Bay
}

/** A processor on offer, with the drive bays of its chassis. */
export interface Processor extends ServerPart, Record<Bay, Price> {
  id: number
}

/** A server that stands ready: one certain machine, or an offer that a coupon opens. */
export interface ReadyServer {
  id?: number
  coupon?: string
  name: string
  price: Price
}

type Parts<Part = ServerPart> = Record<string, Part | undefined>

/** What the provider answers for the processor that was asked for. */
export interface ServerOptions {
  cpu: number | string
  cpu_li: Processor[]
  config_li: {
    cpu_li: Parts
    bandwidth_li: Parts
    ips_li: Parts
    os_li: Parts
    cp_li: Parts
    raid_li: Parts
    memory_li: Record<string, Parts | undefined>
    hd_li: Record<string, Parts<Drive> | undefined>
  }
  /** What is chosen to begin with, by the option's name. */
  form_values: Record<string, number | string | null | undefined>
  asset_servers?: ReadyServer[]
  buy_it_servers?: ReadyServer[]
  /** In percent. */
  cust_discount?: Price
}

/** The choices of one part each, in the order of the form. */
export const partNames = ['memory', 'bandwidth', 'ips', 'os', 'cp', 'raid'] as const

export interface Configuration {
  cpu: number | string
  /** The chosen part by the option's name. */
  chosen: ServerOptions['form_values']
  /** In the order in which they were added; two of one model stand there twice. */
  drives: number[]
}

type PartName = 'cpu' | (typeof partNames)[number]

/** The parts that can be chosen for an option; memory depends on the processor. */
export const partsOf = ({ config_li }: ServerOptions, cpu: number | string, name: PartName): Parts =>
  name === 'memory' ? (config_li.memory_li[cpu] ?? {}) : config_li[`${name}_li`]

export const drivesOf = ({ config_li }: ServerOptions, cpu: number | string) => config_li.hd_li[cpu] ?? {}

export function bayLimits({ cpu_li }: ServerOptions, cpu: number | string): Bays {
  const processor = cpu_li.find(({ id }) => String(id) === String(cpu))
  const limitOf = (bay: Bay) => Number(processor?.[bay] ?? 0)
  return { lff: limitOf('lff'), sff: limitOf('sff'), nve: limitOf('nve') }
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

const isChosen = (id: unknown): id is number | string => Boolean(id) && Number(id) !== 0

/** What a configuration costs a month. */
export function priceOf(options: ServerOptions, { cpu, chosen, drives }: Configuration) {
  const parts = (['cpu', ...partNames] as const).map(name => {
    const id = name === 'cpu' ? (chosen.cpu ?? cpu) : chosen[name]
    return isChosen(id) ? partsOf(options, cpu, name)[id] : undefined
  })
  const known = drivesOf(options, cpu)
  const total = [...parts, ...drives.map(id => known[id])].reduce(
    (sum, part) => sum + Number(part?.monthly_price ?? 0),
    0,
  )
  const discount = (total * Math.max(Number(options.cust_discount ?? 0), 0)) / 100
  return { total, discount, net: total - discount }
}
