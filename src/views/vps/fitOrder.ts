import { panelOf, type VpsLocation, type VpsOffer, type VpsOrder } from './vpsOffer'

/** The operating system that a platform has: the chosen one, else its last. Nothing where it has none. */
export function chooseOs(templates: VpsOffer['templates'], { vpsPlatform, osDistro, osVersion }: VpsOrder) {
  const distros = templates[vpsPlatform] ?? {}
  const distro = osDistro in distros ? osDistro : Object.keys(distros).at(-1)
  const versions = distros[distro ?? ''] ?? {}
  const version = osVersion in versions ? osVersion : Object.keys(versions).at(-1)
  return distro !== undefined && version !== undefined ? { osDistro: distro, osVersion: version } : undefined
}

const kinds: Record<string, keyof VpsLocation['available'] | undefined> = {
  kvm: 'kvmLinux',
  hyperv: 'hyperV',
  kvmstorage: 'kvmStorage',
}

/** Whether a location has the kind of server that is being ordered. */
export function isAvailable({ available }: VpsLocation, { vpsPlatform, osDistro }: VpsOrder) {
  const kind = osDistro === 'windows' ? 'windowsOnlyHyperV' : kinds[vpsPlatform]
  return !kind || available[kind]
}

/** What gives way in an order to what the provider has. Nothing where the platform has no operating system. */
export function fitOrder(offer: VpsOffer, order: VpsOrder): Partial<VpsOrder> | undefined {
  const system = chooseOs(offer.templates, order)
  if (!system) return undefined

  const free = offer.locations.filter(location => isAvailable(location, { ...order, ...system }))
  const location = free.find(({ id }) => id === order.location) ?? free[0]
  const platform = offer.platforms.find(({ id }) => id === order.vpsPlatform)
  return {
    ...system,
    location: location?.id ?? order.location,
    serviceType: platform?.serviceType ?? order.serviceType,
    // The provider may write none as 0.
    curControl: panelOf(offer, order)?.id ?? '',
  }
}
