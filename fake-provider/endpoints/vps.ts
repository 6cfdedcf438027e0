import { readAs } from '@/core/api/readAs'
import { couponInfo, type CouponInfo } from '@/core/services/order/useCoupon'
import { serviceType } from '@/core/services/serviceDetails'
import { isAvailable } from '@/views/vps/fitOrder'
import { newOrder, panelOf, priceOf, type VpsOrder } from '@/views/vps/vpsOffer'
import { emptyAddons, emptyHost } from '@/views/vps/vpsRecords'
import { isHostName } from '../checks'
import { billService, coupons, takeOrder } from '../orders'
import { originOf, refuse, textOf, type Call, type Endpoints } from '../provider'
import { extraIpsOf, numberedVps, services, type VpsRecord } from '../records/vps'
import { vpsOffer as offer } from '../records/vpsOffer'
import { serverActions, serverLinks } from '../serverActions'
import {
  addressOf,
  clientLink,
  commonLinks,
  serviceDetails,
  serviceEndpoints,
  type ServiceCall,
} from '../services'

function errorsOf(order: VpsOrder) {
  const location = offer.locations.find(({ id }) => id === order.location)
  const faults: [isFault: boolean, text: string][] = [
    [!isHostName(order.hostname), 'Please enter a full host name.'],
    [order.rootpass.length < 8, 'The root password is too short.'],
    [Boolean(order.coupon) && !coupons[order.coupon], `There is no coupon ${order.coupon}.`],
    [!location || !isAvailable(location, order), 'This kind of server is not available there.'],
  ]
  return faults.flatMap(([isFault, text]) => (isFault ? [text] : []))
}

/** Returns the order in the request. Numbers may be strings, as in the provider's own responses. */
const orderOf = ({ body }: Call): VpsOrder => readAs(newOrder(), body)

const sumOf = (order: VpsOrder, coupon?: CouponInfo) =>
  priceOf(offer, order, coupon) ?? refuse('There is no such kind of server.')

/** Checks an order and returns it in the provider's format. The prices don't include the control panel. */
function validate(order: VpsOrder) {
  const coupon = readAs(couponInfo, coupons[order.coupon])
  const slice = { ...order, slices: 1, period: 1, curControl: '' }
  const server = { ...order, curControl: '' }
  const price = sumOf(server, coupon)
  const errors = errorsOf(order)
  return {
    continue: errors.length ? 0 : 1,
    errors,
    controlpanel: order.curControl,
    coupon: coupons[order.coupon] ? 1 + Object.keys(coupons).indexOf(order.coupon) : 0,
    coupon_code: order.coupon,
    hostname: order.hostname.toLowerCase(),
    location: order.location,
    monthly_service_cost: price.renewalCost,
    original_cost: sumOf(server).total,
    original_slice_cost: sumOf(slice).total,
    os: order.osDistro,
    period: order.period,
    platform: order.vpsPlatform,
    rootpass: order.rootpass,
    service_cost: price.total,
    service_type: order.serviceType,
    slice_cost: sumOf(slice, coupon).total,
    slices: order.slices,
    version: order.osVersion,
  }
}

function place(call: Call) {
  const order = orderOf(call)
  const { errors, hostname, monthly_service_cost } = validate(order)
  if (errors.length) return { success: 0, message: errors.join(' ') }

  const panel = panelOf(offer, order)
  const iids = takeOrder(call, services, {
    service: id =>
      numberedVps(id, {
        vps_hostname: hostname,
        vps_slices: order.slices,
        vps_diskmax: order.slices * offer.slice.storage * 1024,
        vps_diskused: 0,
        vps_os: `${order.osDistro}-${order.osVersion}`,
        repeat_invoices_cost: monthly_service_cost.toFixed(2),
        services_name: offer.platforms.find(({ id: platform }) => platform === order.vpsPlatform)?.package,
      }),
    amount: sumOf(order, readAs(couponInfo, coupons[order.coupon])).total,
    description: `VPS ${hostname}${panel ? ` with ${panel.name}` : ''}`,
  })
  return { success: 1, iids }
}

/** Bills an upgrade. Once it is paid, carries it out and adds its monthly cost to all future invoices. */
function bill(
  call: ServiceCall<VpsRecord>,
  description: string,
  costs: { now: number; monthly: number },
  carryOut: () => void,
) {
  const onPaid = () => {
    addMonthly(call.service, costs.monthly)
    carryOut()
  }
  return billService(call, { amount: costs.now, description, onPaid })
}

function addMonthly(service: VpsRecord, cost: number) {
  service.repeat_invoices_cost = (Number(service.repeat_invoices_cost) + cost).toFixed(2)
}

function resize(service: VpsRecord, slices: number) {
  service.vps_diskmax += (slices - service.vps_slices) * offer.slice.storage * 1024
  service.vps_slices = slices
}

const details = (service: VpsRecord) => ({
  module: 'vps',
  os_template: service.vps_os,
  serviceMaster: {
    ...emptyHost,
    vps_name: service.vps_name,
    vps_ip: '198.51.100.12',
    vps_drive_type: 'SSD',
  },
  serviceAddons: {
    ...emptyAddons,
    extra_ips: [],
    extra_ips6: [],
    unpaid_ips: [],
    ips: [],
    ips6: [],
    ids: [],
  },
  serviceType: { ...serviceType, services_module: 'vps' },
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
  'PUT /vps/order': call => validate(orderOf(call)),
  'POST /vps/order': place,

  ...serviceEndpoints(services, {
    'GET /': call => {
      const { service, session } = call
      const ips = extraIpsOf(session).get(service.vps_id) ?? []
      return serviceDetails(call, {
        ...details(service),
        client_links: links,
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
    'GET /login': call => ({ location: `${originOf(call)}/provider?panel=1` }),

    'GET /buy_hd_space': () => ({ gbCost }),
    'POST /buy_hd_space': call => {
      const amount = Number(call.body.amount)
      if (!(amount >= 1 && amount <= 100)) refuse('Please choose from 1 to 100 GB.')
      const cost = amount * gbCost
      return {
        text: `${amount} GB of disk space has been ordered.`,
        invoice: bill(call, `${amount} GB of disk space`, { now: cost, monthly: cost }, () => {
          call.service.vps_diskmax += amount * 1024
        }),
      }
    },

    'GET /buy_ip': call => {
      const ips = extraIpsOf(call.session).get(call.service.vps_id) ?? []
      return {
        ipsDetails: ips.map(ip => ({ ip, cancel_link: `${originOf(call)}/provider?cancel=${ip}` })),
        ipCost: ipCost.toFixed(2),
        maxIps: 4,
        ipCount: ips.length,
        currency: 'USD',
        currencySymbol: '$',
      }
    },
    'POST /buy_ip': call => {
      const known = extraIpsOf(call.session)
      const { vps_id } = call.service
      const ips = () => known.get(vps_id) ?? []
      if (ips().length >= 4) refuse('This server can hold no more addresses.', { as: 'text' })
      return {
        text: ', the address is yours as soon as it is paid.',
        invoice: bill(call, 'An additional IP address', { now: ipCost, monthly: ipCost }, () => {
          known.set(vps_id, [...ips(), addressOf(call.session.provider.nextId())])
        }),
      }
    },

    'GET /slices': ({ service: { repeat_invoices_cost, vps_slices } }) => {
      const { storage, memory } = offer.slice
      const figures = { frequency: 1, max_slices: 32, min_slices: 1, slice_hd: storage, slice_ram: memory }
      return { ...figures, ...sliceCosts, vps_cost: repeat_invoices_cost, vps_slices }
    },
    'POST /slices': call => {
      const { service, body } = call
      const slices = Number(textOf(body.slices))
      if (!(slices >= 1 && slices <= 32)) refuse('Please choose from 1 to 32 slices.')
      const added = slices - service.vps_slices
      const { prorated_slice_cost, slice_cost } = sliceCosts
      const costs = { now: added * prorated_slice_cost, monthly: added * slice_cost }
      if (added > 0)
        return {
          text: `${added} more slices have been ordered.`,
          invoice: bill(call, `${added} more slices`, costs, () => resize(service, slices)),
        }
      addMonthly(service, costs.monthly)
      resize(service, slices)
      return { text: `Your server now has ${slices} slices.` }
    },
    ...serverActions(services),
  }),
} satisfies Endpoints
