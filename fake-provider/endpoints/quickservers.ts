import { emptyQsHost, type QsOffer, type QsOrder } from '@/views/quickservers/qsRecords'
import { refuse, type Call, type Endpoints, type Session } from '../provider'
import { addInvoice } from '../records/billing'
import { qs, qsOf, services } from '../records/quickservers'
import { serverActions, serverLinks } from '../serverActions'
import { billingDetails, commonLinks, serviceDetails } from '../services'

const offer: QsOffer = {
  currencySymbol: '$',
  servers: [
    { id: 401, name: 'Ryzen 7, NVMe', ram: '64 GB', hdd: '1000 GB', cores: 8, cost: '79.00' },
    { id: 402, name: 'Xeon E5, SSD', ram: '32 GB', hdd: '500 GB', cores: 6, cost: '49.00' },
  ],
  templates: {
    ubuntu: { 'ubuntu-24.04': 'Ubuntu 24.04', 'ubuntu-22.04': 'Ubuntu 22.04' },
    debian: { 'debian-12': 'Debian 12' },
  },
}

/** The servers that this customer has not ordered yet. */
const freeServers = (session: Session) =>
  offer.servers.filter(({ id }) => !qsOf(session).some(({ qs_server }) => qs_server === id))

const find = ({ session, params }: Call) =>
  qsOf(session).find(({ qs_id }) => String(qs_id) === params.id) ??
  refuse('There is no such server.', { status: 404 })

export default {
  'GET /qs/order': ({ session }) => ({
    ...offer,
    servers: session.customer.hasThousands ? [] : freeServers(session),
  }),
  'POST /qs/order': ({ session, body }) => {
    const order = body as unknown as QsOrder
    const server = freeServers(session).find(({ id }) => id === order.server)
    if (!server) return refuse('This server has just been sold.')
    if (!order.tos) refuse('Please accept the terms.')

    const id = session.provider.nextId()
    qsOf(session).push(
      qs({
        qs_id: id,
        qs_server: server.id,
        qs_name: `qs${id}`,
        qs_hostname: order.hostname,
        qs_status: 'pending',
        cost: server.cost,
      }),
    )
    const description = `Rapid deploy server ${order.hostname}`
    return {
      success: 1,
      iids: [addInvoice(session, { module: 'quickservers', service: id, amount: server.cost, description })],
    }
  },
  'GET /qs/:id': call => {
    const service = find(call)
    return serviceDetails(service, {
      package: 'Rapid Deploy Server',
      client_links: [...serverLinks, ...commonLinks],
      billingDetails: billingDetails({ service_cost_info: service.cost }),
      serviceMaster: {
        ...emptyQsHost(),
        qs_name: 'qshost7',
        qs_ip: '198.51.100.61',
        qs_cpu_model: 'Ryzen 7',
      },
      os_template: service.qs_os,
      service_disk_used: '210.00 GB',
      service_disk_total: '500.00 GB',
      disk_percentage: 42,
      memory: '32GB',
      hdd: '500GB',
      service_overview_extra: { spice_information: '' },
      extraInfoTables: {
        ip_info: { title: 'IP Information', rows: [{ desc: 'Main IP', value: service.qs_ip }] },
      },
    })
  },
  ...serverActions(services),
} satisfies Endpoints
