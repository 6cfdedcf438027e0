import type { CouponInfo } from '@/core/services/order/useCoupon'
import { summarizePrice, type PriceList } from './vpsPrice'

/** Operating systems by platform, distribution and version; the last is what the customer reads. */
export type Templates = Record<string, Record<string, Record<string, string>> | undefined>

/** Which kinds of server a location has. */
export type Availability = Record<'kvmLinux' | 'hyperV' | 'kvmStorage' | 'windowsOnlyHyperV', boolean>

export interface VpsLocation {
  id: number
  name: string
  available: Availability
}

/** What the order form needs to know. */
export interface VpsOffer extends PriceList {
  platforms: { id: string; name: string; serviceType: number; package: string }[]
  locations: VpsLocation[]
  /** With what each costs a month. */
  controlPanels: { id: string; name: string; cost: number }[]
  templates: Templates
  maxSlices: number
  /** What one slice holds, in GB. */
  slice: { storage: number; memory: number; transfer: number }
}

/** The order, in the order of the request. */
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

/** What an order costs; an unknown platform keeps the slice price of the last computation. */
export const priceOf = (offer: VpsOffer, order: VpsOrder, coupon?: CouponInfo, lastPlatformPrice?: number) =>
  summarizePrice(
    {
      platform: order.vpsPlatform,
      distro: order.osDistro,
      isSsd: order.curSsd === 1,
      location: order.location,
      slices: order.slices,
      period: order.period,
      panelCost: panelOf(offer, order)?.cost ?? 0,
    },
    offer,
    coupon,
    lastPlatformPrice,
  )
