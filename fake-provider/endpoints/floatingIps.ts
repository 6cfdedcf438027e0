import { isAddress } from '../checks'
import { packageOrder } from '../orders'
import { refuse, textOf, type Endpoints } from '../provider'
import { floatingIp, services } from '../records/floatingIps'
import { addressOf, clientLink, commonLinks, serviceDetails, serviceEndpoints } from '../services'

const packages = [
  { services_id: 901, services_name: 'Floating IP', services_cost: '3.00' },
  { services_id: 902, services_name: 'Floating IP with DDoS protection', services_cost: '9.00' },
]

export default {
  ...packageOrder(services, packages, (id, { services_name, services_cost }) =>
    floatingIp({
      floating_ip_id: id,
      floating_ip_username: `floating${id}`,
      floating_ip_ip: addressOf(id),
      repeat_invoices_cost: services_cost,
      services_name,
    }),
  ),
  ...serviceEndpoints(services, {
    'GET /': call =>
      serviceDetails(call, {
        client_links: [clientLink('change_ip', 'Change IP', 'fas fa-map-marker-alt'), ...commonLinks],
        extraInfoTables: {
          floating_ip: {
            title: 'Connection Information',
            rows: [
              { desc: 'Floating IP', value: call.service.floating_ip_ip },
              { desc: 'Target IP', value: call.service.floating_ip_target_ip },
            ],
          },
          tutorials: {
            title: 'Tutorials',
            rows: [{ desc: 'Linux', value: 'Add the address to the loopback interface of your server.' }],
          },
        },
      }),
    'POST /change_ip': ({ service, body }) => {
      const ip = textOf(body.ip)
      if (!isAddress(ip)) refuse('This is not an IP address.', { as: 'text' })
      service.floating_ip_target_ip = ip
      return { text: `, the floating IP now leads to ${ip}.` }
    },
  }),
} satisfies Endpoints
