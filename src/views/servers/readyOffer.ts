import { anything, maybe, must, readAnswer, readBy, type Read } from '@/core/api/readAs'

/** The options of a pre-built server, with their translation keys. */
export const groups = {
  cp: 'selectControlPanel',
  ips: 'selectIps',
  os: 'selectOs',
  bandwidth: 'selectBandwidth',
  raid: 'selectRaid',
}
export const groupNames = ['cp', 'ips', 'os', 'bandwidth', 'raid'] as const

/** The ids are kept as they came, because the order sends them back. */
const options = [{ id: must(anything), name: '', price: maybe(0) }]

/** A missing or empty server is sold out. An unreadable one fails the request, since it may still be available. */
const unlessSold = <Server>(example: Server) =>
  readBy<Read<Server> | undefined>(server =>
    Object.keys(Object(server) as object).length ? readAnswer(example, server) : undefined,
  )

/** The response with a pre-built server and its options. */
export const readyOffer = {
  cp: options,
  ips: options,
  os: options,
  bandwidth: options,
  raid: options,
  regions: must([{ region_id: must(anything), name: '' }]),
  /** The machine from the URL's parameter `a`. */
  a: unlessSold({ name: '', price: maybe(0) }),
  /** The offer for the coupon from the URL's parameter `c`. */
  c: unlessSold({ name: '', amount: maybe(0), server_region_id: 0 }),
}
export type ReadyOffer = Read<typeof readyOffer>

export interface ServerForSale {
  name: string
  price?: number
  /** Set if the coupon is limited to one region. */
  region?: number
}
