import type { VpsOffer } from '@/views/vps/vpsOffer'

const everywhere = { kvmLinux: true, hyperV: true, kvmStorage: true, windowsOnlyHyperV: true }

export const vpsOffer = {
  currencySymbol: '$',
  locationSurcharge: 1.5,
  maxSlices: 16,
  slice: { storage: 40, memory: 2, transfer: 2000 },
  prices: {
    openvzSsd: 8,
    openvz: 6,
    kvmWindows: 14,
    kvmLinux: 10,
    kvmstorage: 5,
    xen: 10,
    lxc: 4,
    vmware: 20,
    hyperv: 12,
    virtuozzoSsd: 9,
    virtuozzo: 7,
  },
  platforms: [
    { id: 'kvm', name: 'KVM', serviceType: 32, package: 'KVM VPS' },
    { id: 'hyperv', name: 'HyperV', serviceType: 54, package: 'HyperV VPS' },
    { id: 'kvmstorage', name: 'KVM Storage', serviceType: 57, package: 'Storage VPS' },
  ],
  locations: [
    { id: 1, name: 'Secaucus, New Jersey', available: everywhere },
    { id: 2, name: 'Los Angeles, California', available: { ...everywhere, kvmStorage: false } },
    { id: 3, name: 'Equinix NY4', available: { ...everywhere, hyperV: false, windowsOnlyHyperV: false } },
  ],
  controlPanels: [
    { id: 'cp', name: 'cPanel', cost: 19 },
    { id: 'da', name: 'DirectAdmin', cost: 9 },
  ],
  templates: {
    kvm: {
      ubuntu: { '22.04': 'Ubuntu 22.04', '24.04': 'Ubuntu 24.04' },
      ubuntudesktop: { '24.04d': 'Ubuntu Desktop 24.04' },
      debian: { '12': 'Debian 12' },
      almalinux: { '9': 'AlmaLinux 9' },
      webuzo: { '3': 'Webuzo 3 on AlmaLinux' },
    },
    hyperv: { windows: { '2019': 'Windows Server 2019', '2022': 'Windows Server 2022' } },
    kvmstorage: { ubuntu: { '24.04': 'Ubuntu 24.04' }, debian: { '12': 'Debian 12' } },
  },
} satisfies VpsOffer
