import type { QsOffer } from '@/views/quickservers/qsOffer'
import { emptyQsHost } from '@/views/quickservers/qsRecords'
import { isHostName, isStrong } from '../checks'
import { takeOrder } from '../orders'
import { refuse, textOf, type Call, type Endpoints, type Sent, type Session } from '../provider'
import { qs, qsOf, services, type QsRecord } from '../records/quickservers'
import { serverActions, serverLinks } from '../serverActions'
import { addressOf, commonLinks, serviceDetails, serviceEndpoints } from '../services'

const smallest = { id: 402, name: 'Xeon E5, SSD', ram: '32 GB', hdd: '500 GB', cores: 6, cost: '49.00' }
const offer = {
  currencySymbol: '$',
  servers: [
    { id: 401, name: 'Ryzen 7, NVMe', ram: '64 GB', hdd: '1000 GB', cores: 8, cost: '79.00' },
    smallest,
  ],
  templates: {
    ubuntu: { 'ubuntu-24.04': 'Ubuntu 24.04', 'ubuntu-22.04': 'Ubuntu 22.04' },
    debian: { 'debian-12': 'Debian 12' },
  },
} satisfies Sent<QsOffer>

/** Returns the servers that this customer has not ordered yet. */
const freeServers = (session: Session) =>
  offer.servers.filter(({ id }) => !qsOf(session).some(({ qs_server }) => qs_server === id))

function place(call: Call) {
  const hostname = textOf(call.body.hostname)
  const template = textOf(call.body.template)
  const server = freeServers(call.session).find(({ id }) => id === call.body.server)
  if (!server) return refuse('This server has just been sold.')

  const faults: [isFault: boolean, text: string][] = [
    [!isHostName(hostname), 'Please enter a full host name.'],
    [!isStrong(textOf(call.body.password)), 'The root password is too weak.'],
    [!Object.values(offer.templates).some(versions => template in versions), 'Please choose a system.'],
    [!call.body.tos, 'Please accept the terms.'],
  ]
  const errors = faults.flatMap(([isFault, text]) => (isFault ? [text] : []))
  if (errors.length) refuse(errors, { as: 'numberedErrors', status: 200 })

  const iids = takeOrder(call, services, {
    service: id =>
      qs({
        qs_id: id,
        qs_server: server.id,
        qs_name: `qs${id}`,
        qs_vzid: `qs${id}`,
        qs_hostname: hostname,
        qs_ip: addressOf(id),
        qs_vnc_port: 5900 + (id % 100),
        qs_os: template,
        cost: server.cost,
      }),
    amount: server.cost,
    description: `Rapid deploy server ${hostname}`,
  })
  return { success: 1, iids }
}

/** Returns a server's hardware. Sample servers aren't in the offer and have the hardware of the smallest one. */
function hardwareOf({ qs_server }: QsRecord) {
  const { ram, hdd } = offer.servers.find(({ id }) => id === qs_server) ?? smallest
  const size = Number.parseInt(hdd)
  return {
    memory: ram,
    hdd,
    service_disk_used: `${(size * 0.42).toFixed(2)} GB`,
    service_disk_total: `${size.toFixed(2)} GB`,
    disk_percentage: 42,
  }
}

export default {
  'GET /qs/order': ({ session }) => ({
    ...offer,
    servers: session.customer.hasThousands ? [] : freeServers(session),
  }),
  'POST /qs/order': place,

  ...serviceEndpoints(services, {
    'GET /': call =>
      serviceDetails(call, {
        package: 'Rapid Deploy Server',
        client_links: [...serverLinks, ...commonLinks],
        serviceMaster: {
          ...emptyQsHost,
          qs_name: 'qshost7',
          qs_ip: '198.51.100.61',
          qs_cpu_model: 'Ryzen 7',
        },
        os_template: call.service.qs_os,
        ...hardwareOf(call.service),
        service_overview_extra: { spice_information: '' },
        extraInfoTables: {
          ip_info: { title: 'IP Information', rows: [{ desc: 'Main IP', value: call.service.qs_ip }] },
        },
      }),
    ...serverActions(services),
  }),
} satisfies Endpoints
