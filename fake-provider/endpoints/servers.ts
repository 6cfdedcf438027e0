import { readAs } from '@/core/api/readAs'
import {
  drivesOf,
  idFrom,
  priceOf,
  processorOf,
  serverOptions,
  usedBays,
} from '@/views/servers/configuration'
import { groupNames } from '@/views/servers/readyOffer'
import type { NetworkInfo } from '@/views/servers/serverStore'
import { isAddress, isHostName, isStrong } from '../checks'
import { takeOrder } from '../orders'
import { refuse, textOf, type Call, type Endpoints, type Sent } from '../provider'
import { chassis, readyOptions, serverOffer } from '../records/serverOffer'
import { server, services, soldMachines, type ServerRecord } from '../records/servers'
import { reverseDns } from '../reverseDns'
import { addressOf, clientLink, commonLinks, serviceDetails, serviceEndpoints } from '../services'

function checkServer(hostname: string, password: string) {
  const errors = [
    ...(isHostName(hostname) ? [] : ['Please enter a full host name.']),
    ...(isStrong(password) ? [] : ['The root password is too weak.']),
  ]
  if (errors.length) refuse(errors, { as: 'errors' })
}

const deliver = (call: Call, hostname: string, cost: number, description: string) =>
  takeOrder(call, services, {
    service: id =>
      server({
        server_id: id,
        account_lid: call.session.customer.login,
        server_hostname: hostname,
        server_order_date: new Date().toISOString().slice(0, 10),
        server_ip: addressOf(id),
        server_cost: cost.toFixed(2),
      }),
    amount: cost,
    description,
  })

const optionsFor = (cpu: unknown) => readAs(serverOptions, serverOffer(Number(cpu)))

/** Orders a configured server. If the chassis has no room for the drives, the response is only a text, not an error. */
function place(call: Call) {
  const { cpu, hd, servername, rootpass, tos, ...chosen } = call.body
  const options = optionsFor(cpu)
  const drives = Array.isArray(hd)
    ? hd.map(id => idFrom(textOf(id)))
    : refuse('Please name the drives as a list.')
  const limits = chassis[Number(processorOf(options)?.id)] ?? refuse('There is no such processor.')
  const used = usedBays(
    drives.flatMap(id => drivesOf(options)[id]?.drive_type ?? []),
    limits,
  )
  if (!drives.length) refuse('A server needs a drive.')
  if (used.lff > limits.lff || used.sff > limits.sff || used.nve > limits.nve)
    return { text: 'These drives do not fit into the server.' }
  if (!tos) refuse('Please accept the terms.')
  checkServer(textOf(servername), textOf(rootpass))

  const { net } = priceOf(options, chosen, drives)
  return { iids: deliver(call, textOf(servername), net, 'Dedicated server') }
}

function readyServer({ query, session }: Call) {
  const { asset_servers, buy_it_servers } = optionsFor(12)
  const asset = asset_servers.find(({ id }) => id === query.a && !soldMachines(session).has(Number(id)))
  const coupon = buy_it_servers.find(one => one.coupon === query.c)
  return {
    ...(asset && { a: { name: asset.name, price: asset.price } }),
    ...(coupon && { c: { name: coupon.name, amount: coupon.price, server_region_id: '2' } }),
  }
}

function buyNow(call: Call) {
  const { a, c } = readyServer(call)
  const sold = c ?? a
  if (!sold) return { text: 'This server has just been sold.' }
  checkServer(textOf(call.body.hostname), textOf(call.body.rootPassword))

  const added = groupNames.flatMap(name =>
    readyOptions[name].filter(({ id }) => String(id) === textOf(call.body[name])),
  )
  const cost = added.reduce((sum, { price }) => sum + Number(price), Number(c?.amount ?? a?.price))
  deliver(call, textOf(call.body.hostname), cost, `Dedicated server: ${sold.name}`)
  soldMachines(call.session).add(Number(call.body.assetId))
  return { service_id: services.rowsOf(call.session).at(-1)?.server_id }
}

const powerTexts: Record<string, string | undefined> = {
  on: 'switched on',
  off: 'switched off',
  soft: 'rebooted',
  cycle: 'switched off and on',
  reset: 'reset',
}

const assetOf = ({ server_id, server_hostname, server_ip }: ServerRecord) => ({
  id: server_id * 10,
  order_id: server_id,
  hostname: server_hostname,
  primary_ipv4: server_ip,
  ipmi_ip: '10.99.0.12',
})

export default {
  'GET /servers/order': ({ query }) => {
    const cpu = Number(query.cpu ?? 12)
    if (!chassis[cpu]) refuse('There is no such processor.')
    const options = serverOffer(cpu)
    return query.hd ? { ...options, form_values: { ...options.form_values, hd: query.hd } } : options
  },
  'POST /servers/order': place,
  'GET /servers/order/buy_now_server': call => ({ ...readyOptions, ...readyServer(call) }),
  'POST /servers/order/buy_now_server': buyNow,

  ...serviceEndpoints(services, {
    'GET /': call => {
      const asset = assetOf(call.service)
      return serviceDetails(call, {
        package: 'Dedicated Server',
        client_links: [
          clientLink('ipmi_live', 'IPMI Live', 'fas fa-microchip'),
          clientLink('bandwidth_graph', 'Bandwidth Graph', 'fas fa-chart-area'),
          clientLink('reverse_dns', 'Reverse DNS', 'fas fa-globe'),
          ...commonLinks,
        ],
        ipmiAuth: true,
        networkInfo: {
          vlans: { 301: { network: '203.0.113.128/29', gateway: '203.0.113.129' } },
          vlans6: { 301: { network: '2001:db8:301::/64', gateway: '2001:db8:301::1' } },
          assets: { [asset.id]: asset },
          switchports: { 3: { name: 'Ethernet 1/3' }, '1/0/4': { name: 'Ethernet 1/4' } },
        } satisfies Sent<NetworkInfo>,
        locations: { 1: 'New Jersey' },
        extraInfoTables: {
          assets: {
            title: 'Assets',
            type: 'table',
            size: 2,
            header: [
              'Id',
              'Hostname',
              'Description',
              'Location Name',
              'Rack Name',
              'Status',
              'Primary Ipv4',
              'Comments',
            ],
            rows: [
              [
                asset.id,
                asset.hostname,
                'Xeon E-2388G',
                'New Jersey',
                'R12',
                'active',
                asset.primary_ipv4,
                '',
              ],
            ],
          },
        },
      })
    },
    'POST /power': ({ body }) => {
      const done = powerTexts[textOf(body.action)]
      if (!done) return refuse('There is no such action.')
      return { text: `Your server is being <b>${done}</b>.` }
    },
    'GET /ipmi_live': () => ({ text: 'No lease is open.' }),
    'POST /ipmi_live': ({ body }) => {
      const ip = textOf(body.ip)
      if (!isAddress(ip)) return { text: `${ip || 'Nothing'} is no IP address.` }
      return { public_ip: '198.51.100.99', text: `<b>198.51.100.99</b> answers ${ip} for 24 hours.` }
    },
    ...reverseDns<ServerRecord>(({ server_ip, server_hostname }) => ({
      [server_ip]: server_hostname,
      '2001:db8:301::2': '',
    })),
  }),
} satisfies Endpoints
