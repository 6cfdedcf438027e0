import { apiClient } from '@/core/api/apiClient'
import { maybe, must, tableOf, type Read } from '@/core/api/readAs'
import { serviceAddress } from '@/core/services/addresses'
import type { CouponInfo } from '@/core/services/order/useCoupon'
import { priceList, summarizePrice } from './vpsPrice'

/** The kinds of server that a location offers unless the provider says otherwise. */
const everyKind = { kvmLinux: true, hyperV: true, kvmStorage: true, windowsOnlyHyperV: true }

/** The response with the data for the order form. */
const vpsOffer = {
  ...priceList,
  platforms: must([{ id: must(''), name: '', serviceType: 0, package: '' }]),
  locations: [{ id: must(0), name: '', available: everyKind }],
  /** `cost` is per month. */
  controlPanels: [{ id: must(''), name: '', cost: maybe(0) }],
  /** The names of the operating systems, by platform, distribution and version. */
  templates: tableOf(tableOf(tableOf(''))),
  maxSlices: 16,
  /** The resources of one slice, in GB. */
  slice: { storage: maybe(0), memory: maybe(0), transfer: maybe(0) },
}
export type VpsOffer = Read<typeof vpsOffer>
export type VpsLocation = VpsOffer['locations'][number]

export const fetchVpsOffer = () => apiClient.get(serviceAddress('vps', 'order'), vpsOffer)

/** The values of the order form. They are sent in this sequence. */
export interface VpsOrder {
  serviceType: number
  slices: number
  vpsPlatform: string
  location: number
  osVersion: string
  osDistro: string
  hostname: string
  coupon: string
  rootpass: string
  curSsd: number
  curControl: string
  /** In months. */
  period: number
}

export const newOrder = (): VpsOrder => ({
  serviceType: 0,
  slices: 1,
  vpsPlatform: 'kvm',
  location: 0,
  osVersion: '',
  osDistro: 'ubuntu',
  hostname: '',
  coupon: '',
  rootpass: '',
  curSsd: 0,
  curControl: '',
  period: 1,
})

export const panelOf = ({ controlPanels }: VpsOffer, { curControl }: VpsOrder) =>
  controlPanels.find(({ id }) => id === curControl)

/** Returns the price of an order, if known. An unknown platform keeps the slice price of the last calculation. */
export function priceOf(offer: VpsOffer, order: VpsOrder, coupon?: CouponInfo, lastPlatformPrice?: number) {
  const panel = panelOf(offer, order)
  return summarizePrice(
    {
      platform: order.vpsPlatform,
      distro: order.osDistro,
      isSsd: order.curSsd === 1,
      location: order.location,
      slices: order.slices,
      period: order.period,
      panelCost: panel ? panel.cost : 0,
    },
    offer,
    coupon,
    lastPlatformPrice,
  )
}
