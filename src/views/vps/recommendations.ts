import type { VpsOffer } from './vpsOffer'

interface Preset {
  vpsPlatform: string
  osDistro: string
  curControl: string
  slices?: number
}

/** Presets for the most common orders. */
export const recommendations: { text: string; icon: string; changes: Preset }[] = [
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

/** Whether the provider offers everything that a preset selects. */
export const isOffered = (
  { vpsPlatform, osDistro, curControl }: Preset,
  { platforms, templates, controlPanels }: VpsOffer,
) =>
  platforms.some(({ id }) => id === vpsPlatform) &&
  osDistro in (templates[vpsPlatform] ?? {}) &&
  (!curControl || controlPanels.some(({ id }) => id === curControl))
