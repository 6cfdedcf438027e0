import { packageOrder } from '../orders'
import { originOf, type Endpoints } from '../provider'
import { services, storage } from '../records/backups'
import { addressOf, clientLink, commonLinks, serviceDetails, serviceEndpoints } from '../services'

const packages = [
  { services_id: 1501, services_name: '500 GB storage', services_cost: '8.00' },
  { services_id: 1502, services_name: '2 TB storage', services_cost: '24.00' },
]

// Customers can't cancel storage.
const links = [
  clientLink('login', 'Login', 'fas fa-right-to-bracket'),
  ...commonLinks.filter(({ link }) => link !== 'cancel'),
]

export default {
  ...packageOrder(services, packages, (id, { services_name, services_cost }) =>
    storage({
      backup_id: id,
      backup_username: `backup${id}`,
      backup_ip: addressOf(id),
      backup_cost: services_cost,
      services_name,
    }),
  ),
  ...serviceEndpoints(services, {
    'GET /': call =>
      serviceDetails(call, {
        client_links: links,
        serviceMaster: { backup_name: call.service.backup_name },
        extraInfoTables: {
          ip_info: { title: 'IP Information', rows: [{ desc: 'Main IP', value: call.service.backup_ip }] },
        },
      }),
    'GET /login': call => ({ location: `${originOf(call)}/provider?panel=1` }),
  }),
} satisfies Endpoints
