import { panelOf, type VpsLocation, type VpsOffer, type VpsOrder } from './vpsOffer'

/**
 * Returns the chosen distribution and version if the platform has them, otherwise its last ones. Returns `undefined` if
 * the platform has no operating system.
 */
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

/** Whether a location offers the kind of server that is being ordered. */
export function isAvailable({ available }: VpsLocation, { vpsPlatform, osDistro }: VpsOrder) {
  const kind = osDistro === 'windows' ? 'windowsOnlyHyperV' : kinds[vpsPlatform]
  return !kind || available[kind]
}

/** Returns the changes that make an order match the offer, or `undefined` if the platform has no operating system. */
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
    // The provider may send 0 for "no control panel".
    curControl: panelOf(offer, order)?.id ?? '',
  }
}
