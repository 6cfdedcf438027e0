import type { OrderResult } from '@/core/services/useOrderFlow'
import type { PriceList } from './vpsPrice'

/** Operating systems by platform, distribution and version; the last is what the customer reads. */
export type Templates = Record<string, Record<string, Record<string, string>> | undefined>

/** Where which kind of server can be had. */
export type Availability = Record<'kvmLinux' | 'hyperV' | 'kvmStorage' | 'windowsOnlyHyperV', boolean>

/** What the order form needs to know. */
export interface VpsOffer extends PriceList {
  platforms: { id: string; name: string; serviceType: number; package: string }[]
  locations: { id: number; name: string; available: Availability }[]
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
  period: number
}

/** The provider's own figures of a validated order. */
export interface ValidatedVps extends OrderResult {
  controlpanel?: string
  coupon?: string
  coupon_code?: string
  custid?: number
  hostname?: string
  location?: number
  monthly_service_cost?: number | string
  original_cost?: number | string
  original_slice_cost?: number | string
  os?: string
  period?: number
  platform?: string
  repeat_service_cost?: number | string
  repeat_slice_cost?: number | string
  rootpass?: string
  service_cost?: number | string
  service_type?: number
  slice_cost?: number | string
  slices?: number
  version?: string
}

/** The order with what the provider has normalised; what it does not answer stays. */
export const takeOver = (order: VpsOrder, result: ValidatedVps): VpsOrder => ({
  serviceType: result.service_type ?? order.serviceType,
  slices: result.slices ?? order.slices,
  vpsPlatform: result.platform ?? order.vpsPlatform,
  location: result.location ?? order.location,
  osVersion: result.version ?? order.osVersion,
  osDistro: result.os ?? order.osDistro,
  hostname: result.hostname ?? order.hostname,
  coupon: result.coupon ?? order.coupon,
  rootpass: result.rootpass ?? order.rootpass,
  curSsd: order.curSsd,
  curControl: result.controlpanel ?? order.curControl,
  period: result.period ?? order.period,
})

/** The operating system that a platform has: the chosen one, else its last. Nothing where it has none. */
export function chooseOs(templates: Templates, { vpsPlatform, osDistro, osVersion }: VpsOrder) {
  const distros = templates[vpsPlatform] ?? {}
  const distro = osDistro in distros ? osDistro : Object.keys(distros).at(-1)
  const versions = distros[distro ?? ''] ?? {}
  const version = osVersion in versions ? osVersion : Object.keys(versions).at(-1)
  return distro !== undefined && version !== undefined ? { osDistro: distro, osVersion: version } : undefined
}

/** Ready choices for what most customers come for. */
export const recommendations: { text: string; icon: string; changes: Partial<VpsOrder> }[] = [
  {
    text: 'linuxVps',
    icon: 'fab fa-linux',
    changes: { vpsPlatform: 'kvm', osDistro: 'ubuntu', curControl: '' },
  },
  {
    text: 'directAdminVps',
    icon: 'fas fa-sliders',
    changes: { vpsPlatform: 'kvm', osDistro: 'almalinux', curControl: 'da', slices: 2 },
  },
  {
    text: 'windowsVps',
    icon: 'fab fa-windows',
    changes: { vpsPlatform: 'hyperv', osDistro: 'windows', curControl: '', slices: 2 },
  },
  {
    text: 'cpanelVps',
    icon: 'fas fa-gauge',
    changes: { vpsPlatform: 'kvm', osDistro: 'almalinux', curControl: 'cp', slices: 2 },
  },
  {
    text: 'linuxDesktopVps',
    icon: 'fas fa-desktop',
    changes: { vpsPlatform: 'kvm', osDistro: 'ubuntudesktop', curControl: '', slices: 2 },
  },
  {
    text: 'webuzoVps',
    icon: 'fas fa-cubes',
    changes: { vpsPlatform: 'kvm', osDistro: 'webuzo', curControl: '', slices: 1 },
  },
]

export const periods = [1, 3, 6, 12, 24, 36]
