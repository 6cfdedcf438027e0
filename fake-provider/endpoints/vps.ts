import { emptyServiceType } from '@/core/services/serviceDetails'
import { isAvailable } from '@/views/vps/fitOrder'
import { panelOf, priceOf, type VpsOrder } from '@/views/vps/vpsOffer'
import { emptyAddons, emptyHost, type VpsDetails } from '@/views/vps/vpsRecords'
import { coupons } from '../pages/services'
import { refuse, textOf, type Call, type Endpoints } from '../provider'
import { addInvoice } from '../records/billing'
import { extraIpsOf, services, vps, vpsOf, type VpsRecord } from '../records/vps'
import { vpsOffer as offer } from '../records/vpsOffer'
import { serverActions, serverLinks } from '../serverActions'
import { billingDetails, clientLink, commonLinks, serviceDetails } from '../services'

function errorsOf(order: VpsOrder) {
  const location = offer.locations.find(({ id }) => id === order.location)
  const faults: [isFault: boolean, text: string][] = [
    [!/^[a-z0-9-]+(\.[a-z0-9-]+)+$/i.test(order.hostname), 'Please enter a full host name.'],
    [order.rootpass.length < 8, 'The root password is too short.'],
    [Boolean(order.coupon) && !coupons[order.coupon], `There is no coupon ${order.coupon}.`],
    [!location || !isAvailable(location, order), 'This kind of server is not available there.'],
  ]
  return faults.flatMap(([isFault, text]) => (isFault ? [text] : []))
}

/** An order in the provider's words; the figures are the server's alone, without a control panel. */
function validate(order: VpsOrder) {
  const coupon = coupons[order.coupon]
  const slice = { ...order, slices: 1, period: 1, curControl: '' }
  const server = { ...order, curControl: '' }
  const price = priceOf(offer, server, coupon)
  const errors = errorsOf(order)
  return {
    continue: errors.length ? 0 : 1,
    errors,
    controlpanel: order.curControl,
    coupon: order.coupon,
    hostname: order.hostname.toLowerCase(),
    location: order.location,
    monthly_service_cost: price.renewalCost,
    original_cost: priceOf(offer, server).total,
    original_slice_cost: priceOf(offer, slice).total,
    os: order.osDistro,
    period: order.period,
    platform: order.vpsPlatform,
    rootpass: order.rootpass,
    service_cost: price.total,
    service_type: order.serviceType,
    slice_cost: priceOf(offer, slice, coupon).total,
    slices: order.slices,
    version: order.osVersion,
  }
}

function place({ session, body }: Call) {
  const order = body as unknown as VpsOrder
  const { errors, hostname, monthly_service_cost } = validate(order)
  if (errors.length) return { success: 0, message: errors.join(' ') }

  const id = session.provider.nextId()
  vpsOf(session).push(
    vps({
      vps_id: id,
      vps_vzid: `vps${id}`,
      vps_hostname: hostname,
      vps_ip: '',
      vps_status: 'pending',
      vps_server_status: 'stopped',
      vps_slices: order.slices,
      vps_diskmax: order.slices * offer.slice.storage * 1024,
      vps_diskused: 0,
      vps_os: order.osVersion,
      repeat_invoices_cost: monthly_service_cost.toFixed(2),
      services_name: offer.platforms.find(({ id: platform }) => platform === order.vpsPlatform)?.package,
    }),
  )
  const { total } = priceOf(offer, order, coupons[order.coupon])
  const panel = panelOf(offer, order)
  const description = `VPS ${hostname}${panel ? ` with ${panel.name}` : ''}`
  return {
    success: 1,
    iids: [addInvoice(session, { module: 'vps', service: id, amount: total, description })],
  }
}

const find = ({ session, params }: Call) =>
  vpsOf(session).find(({ vps_id }) => String(vps_id) === params.id) ??
  refuse('There is no such VPS.', { status: 404 })

/** Bills an upgrade, now and with every invoice to come. */
function bill({ session }: Call, service: VpsRecord, costs: { now: number; monthly: number }, name: string) {
  service.repeat_invoices_cost = (Number(service.repeat_invoices_cost) + costs.monthly).toFixed(2)
  return addInvoice(session, { module: 'vps', service: service.vps_id, amount: costs.now, description: name })
}

const details = (service: VpsRecord): VpsDetails => ({
  module: 'vps',
  os_template: service.vps_os,
  serviceMaster: {
    ...emptyHost(),
    vps_name: service.vps_name,
    vps_ip: '198.51.100.12',
    vps_drive_type: 'SSD',
  },
  serviceAddons: emptyAddons(),
  serviceType: emptyServiceType('vps'),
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

const links = [
  ...serverLinks,
  clientLink('login', 'Control Panel Login', 'fas fa-right-to-bracket'),
  clientLink('buy_hd_space', 'Buy Disk Space', 'fas fa-hard-drive'),
  clientLink('buy_ip', 'Buy IP', 'fas fa-map-marker-alt'),
  clientLink('slices', 'Slices', 'fas fa-upload'),
  ...commonLinks,
]

const gbCost = 0.1
const ipCost = 3
const sliceCosts = { prorated_slice_cost: 4.5, slice_cost: 10 }

export default {
  'GET /vps/order': () => offer,
  'PUT /vps/order': ({ body }) => validate(body as unknown as VpsOrder),
  'POST /vps/order': place,

  'GET /vps/:id': call => {
    const service = find(call)
    const ips = extraIpsOf(call.session).get(service.vps_id) ?? []
    return serviceDetails(service, {
      ...details(service),
      package: service.services_name,
      client_links: links,
      billingDetails: billingDetails({ service_cost_info: service.repeat_invoices_cost }),
      extraInfoTables: {
        ip_info: {
          title: 'IP Information',
          rows: [
            { desc: 'Main IP', value: service.vps_ip },
            { desc: 'Gateway', value: '203.0.113.1' },
            ...ips.map((value, index) => ({ desc: `Additional IP ${index + 1}`, value })),
          ],
        },
      },
    })
  },
  'GET /vps/:id/login': ({ context }) => ({
    location: `${new URL(context.req.url).origin}/provider?panel=1`,
  }),

  'GET /vps/:id/buy_hd_space': () => ({ gbCost }),
  'POST /vps/:id/buy_hd_space': call => {
    const service = find(call)
    const amount = Number(call.body.amount)
    if (!(amount >= 1 && amount <= 100)) refuse('Please choose from 1 to 100 GB.')
    service.vps_diskmax += amount * 1024
    const cost = amount * gbCost
    return {
      text: `${amount} GB of disk space has been ordered.`,
      invoice: bill(call, service, { now: cost, monthly: cost }, `${amount} GB of disk space`),
    }
  },

  'GET /vps/:id/buy_ip': call => {
    const ips = extraIpsOf(call.session).get(find(call).vps_id) ?? []
    const { origin } = new URL(call.context.req.url)
    return {
      ipsDetails: ips.map(ip => ({ ip, cancel_link: `${origin}/provider?cancel=${ip}` })),
      ipCost: ipCost.toFixed(2),
      maxIps: 4,
      ipCount: ips.length,
      currency: 'USD',
      currencySymbol: '$',
    }
  },
  'POST /vps/:id/buy_ip': call => {
    const service = find(call)
    const known = extraIpsOf(call.session)
    const ips = known.get(service.vps_id) ?? []
    if (ips.length >= 4) refuse('This server can hold no more addresses.')
    const ip = `203.0.113.${201 + ips.length}`
    known.set(service.vps_id, [...ips, ip])
    return {
      text: `, ${ip} has been added to your server.`,
      invoice: bill(call, service, { now: ipCost, monthly: ipCost }, 'An additional IP address'),
    }
  },

  'GET /vps/:id/slices': call => {
    const { repeat_invoices_cost, vps_slices } = find(call)
    const { storage, memory } = offer.slice
    const figures = { frequency: 1, max_slices: 32, min_slices: 1, slice_hd: storage, slice_ram: memory }
    return { ...figures, ...sliceCosts, vps_cost: repeat_invoices_cost, vps_slices }
  },
  'POST /vps/:id/slices': call => {
    const service = find(call)
    const slices = Number(textOf(call.body.slices))
    if (!(slices >= 1 && slices <= 32)) refuse('Please choose from 1 to 32 slices.')
    const added = slices - service.vps_slices
    service.vps_slices = slices
    service.vps_diskmax += added * offer.slice.storage * 1024
    const { prorated_slice_cost, slice_cost } = sliceCosts
    const costs = { now: added * prorated_slice_cost, monthly: added * slice_cost }
    if (added > 0)
      return {
        text: `Your server now has ${slices} slices.`,
        invoice: bill(call, service, costs, `${added} more slices`),
      }
    service.repeat_invoices_cost = (Number(service.repeat_invoices_cost) + costs.monthly).toFixed(2)
    return { text: `Your server now has ${slices} slices.` }
  },
  ...serverActions(services),
} satisfies Endpoints
