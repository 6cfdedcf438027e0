import { emptyHost, type VpsDetails } from '@/views/vps/vpsRecords'
import type { VpsOffer, VpsOrder } from '@/views/vps/vpsOffer'
import { summarizePrice } from '@/views/vps/vpsPrice'
import { coupons } from '../pages/services'
import { refuse, textOf, type Call, type Endpoints } from '../provider'
import { addInvoice } from '../records/billing'
import { services, vps, vpsOf } from '../records/vps'
import { serverActions, serverLinks } from '../serverActions'
import { billingDetails, clientLink, commonLinks, serviceDetails } from '../services'

const everywhere = { kvmLinux: true, hyperV: true, kvmStorage: true, windowsOnlyHyperV: true }

const offer: VpsOffer = {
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
}

function validate(order: VpsOrder) {
  const panel = offer.controlPanels.find(({ id }) => id === order.curControl)
  const coupon = coupons[order.coupon]
  const choices = {
    platform: order.vpsPlatform,
    distro: order.osDistro,
    isSsd: order.curSsd === 1,
    location: order.location,
    slices: order.slices,
    period: order.period,
    panelCost: panel?.cost ?? 0,
  }
  const price = summarizePrice(choices, offer, coupon)
  const errors = [
    ...(/^[a-z0-9-]+(\.[a-z0-9-]+)+$/i.test(order.hostname) ? [] : ['Please enter a full host name.']),
    ...(order.rootpass.length >= 8 ? [] : ['The root password is too short.']),
    ...(order.coupon && !coupon ? [`There is no coupon ${order.coupon}.`] : []),
  ]
  return {
    continue: errors.length ? 0 : 1,
    errors,
    controlpanel: order.curControl,
    coupon: order.coupon,
    hostname: order.hostname.toLowerCase(),
    location: order.location,
    monthly_service_cost: price.renewalCost,
    original_cost: summarizePrice(choices, offer).total,
    os: order.osDistro,
    period: order.period,
    platform: order.vpsPlatform,
    rootpass: order.rootpass,
    service_cost: price.total,
    service_type: order.serviceType,
    slice_cost: price.platformPrice,
    slices: order.slices,
    version: order.osVersion,
  }
}

const find = ({ session, params }: Call) =>
  vpsOf(session).find(({ vps_id }) => String(vps_id) === params.id) ??
  refuse('There is no such VPS.', { status: 404 })

/** Bills an upgrade and answers as all of them do. */
function bill({ session }: Call, service: number, amount: number, description: string) {
  const invoice = addInvoice(session, { module: 'vps', service, amount: amount.toFixed(2), description })
  return { text: `${description} has been ordered.`, invoice }
}

const details = (service: ReturnType<typeof vps>): VpsDetails & Record<string, unknown> => ({
  module: 'vps',
  os_template: textOf(service.vps_os),
  serviceMaster: {
    ...emptyHost(),
    vps_name: service.vps_name,
    vps_ip: '198.51.100.12',
    vps_drive_type: 'SSD',
  },
  serviceAddons: { ...({} as VpsDetails['serviceAddons']) },
  serviceType: { ...({} as VpsDetails['serviceType']) },
  cpu_graph_data: {
    labels: Array.from({ length: 24 }, (_, hour) => `${hour}:00`),
    value: Array.from({ length: 24 }, (_, hour) => 12 + ((hour * 17) % 40)),
  },
  token: '',
  da_link: '',
  sr_link: '',
  cp_data: { cost: '19.00', isSupported: false, type: 'cpanel' },
  da_data: { cost: '9.00', isSupported: true, type: 'directadmin' },
  plesk12_data: null,
})

export default {
  'GET /vps/order': () => offer,
  'PUT /vps/order': ({ body }) => validate(body as unknown as VpsOrder),
  'POST /vps/order': call => {
    const { session, body } = call
    const order = body as unknown as VpsOrder
    const answer = validate(order)
    if (!answer.continue) return { success: 0, message: answer.errors.join(' ') }

    const id = session.provider.nextId()
    const platform = offer.platforms.find(({ serviceType }) => serviceType === order.serviceType)
    vpsOf(session).push(
      vps({
        vps_id: id,
        vps_vzid: `vps${id}`,
        vps_hostname: answer.hostname,
        vps_ip: '',
        vps_status: 'pending',
        vps_server_status: 'stopped',
        vps_slices: order.slices,
        services_name: platform?.package ?? '',
      }),
    )
    const invoice = addInvoice(session, {
      module: 'vps',
      service: id,
      amount: answer.service_cost.toFixed(2),
      description: `VPS ${answer.hostname}`,
    })
    return { success: 1, iids: [invoice] }
  },

  'GET /vps/:id': call => {
    const service = find(call)
    return serviceDetails(service, {
      ...details(service),
      package: service.services_name,
      client_links: [
        ...serverLinks,
        clientLink('login', 'Control Panel Login', 'fas fa-right-to-bracket'),
        clientLink('buy_hd_space', 'Buy Disk Space', 'fas fa-hard-drive'),
        clientLink('buy_ip', 'Buy IP', 'fas fa-map-marker-alt'),
        clientLink('slices', 'Slices', 'fas fa-upload'),
        ...commonLinks,
      ],
      billingDetails: billingDetails({ service_cost_info: service.repeat_invoices_cost }),
      extraInfoTables: {
        ip_info: {
          title: 'IP Information',
          rows: [
            { desc: 'Main IP', value: service.vps_ip },
            { desc: 'Gateway', value: '203.0.113.1' },
          ],
        },
      },
    })
  },
  'GET /vps/:id/login': ({ context }) => ({
    location: `${new URL(context.req.url).origin}/provider?panel=1`,
  }),

  'GET /vps/:id/buy_hd_space': () => ({ gbCost: 0.1 }),
  'POST /vps/:id/buy_hd_space': call => {
    const service = find(call)
    const amount = Number(call.body.amount)
    if (!(amount >= 1 && amount <= 100)) refuse('Please choose from 1 to 100 GB.')
    service.vps_diskmax += amount * 1024
    return bill(call, service.vps_id, amount * 0.1, `${amount} GB of disk space`)
  },
  'GET /vps/:id/buy_ip': ({ context }) => ({
    ipsDetails: [
      { ip: '203.0.113.200', cancel_link: `${new URL(context.req.url).origin}/provider?cancel=1` },
    ],
    ipCost: '3.00',
    maxIps: 4,
    ipCount: 1,
    currency: 'USD',
    currencySymbol: '$',
  }),
  'POST /vps/:id/buy_ip': call => bill(call, find(call).vps_id, 3, 'An additional IP address'),
  'GET /vps/:id/slices': call => ({
    frequency: 1,
    max_slices: 32,
    min_slices: 1,
    prorated_slice_cost: 4.5,
    slice_cost: 10,
    slice_hd: 40,
    slice_ram: 2,
    vps_cost: find(call).repeat_invoices_cost,
    vps_slices: find(call).vps_slices,
  }),
  'POST /vps/:id/slices': call => {
    const service = find(call)
    const added = Number(call.body.slices) - service.vps_slices
    service.vps_slices += added
    if (added <= 0) return { text: 'Your server has fewer slices now.' }
    return bill(call, service.vps_id, added * 4.5, `${added} more slices`)
  },
  ...serverActions(services),
} satisfies Endpoints
