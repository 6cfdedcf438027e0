import { anything, maybe, must, readAnswer, readBy, type Read } from '@/core/api/readAs'

/** What may be added to a server that stands ready, with the keys of its texts. */
export const groups = {
  cp: 'selectControlPanel',
  ips: 'selectIps',
  os: 'selectOs',
  bandwidth: 'selectBandwidth',
  raid: 'selectRaid',
}
export const groupNames = ['cp', 'ips', 'os', 'bandwidth', 'raid'] as const

/** The order names each by its id, as it came. */
const options = [{ id: must(anything), name: '', price: maybe(0) }]

/** Without it, or with an empty one, the server is sold out; with one that can't be read, nobody knows. */
const unlessSold = <Server>(example: Server) =>
  readBy<Read<Server> | undefined>(server =>
    Object.keys(Object(server) as object).length ? readAnswer(example, server) : undefined,
  )

/** What the provider answers of a server that stands ready. */
export const readyOffer = {
  cp: options,
  ips: options,
  os: options,
  bandwidth: options,
  raid: options,
  regions: must([{ region_id: must(anything), name: '' }]),
  /** The machine that the address names. */
  a: unlessSold({ name: '', price: maybe(0) }),
  /** What its coupon opens. */
  c: unlessSold({ name: '', amount: maybe(0), server_region_id: 0 }),
}
export type ReadyOffer = Read<typeof readyOffer>

export interface ServerForSale {
  name: string
  price?: number
  /** The one that a coupon fixes. */
  region?: number
}
