import { isAddress } from '../checks'
import { couponPrice, coupons, takeOrder } from '../orders'
import { refuse, textOf, type Call, type Endpoints } from '../provider'
import { license, services } from '../records/licenses'
import { clientLink, commonLinks, serviceDetails, serviceEndpoints } from '../services'

const serviceCategories = {
  1: { category_tag: 'cpanel', category_name: 'cPanel' },
  2: { category_tag: 'directadmin', category_name: 'DirectAdmin' },
  3: { category_tag: 'parallels', category_name: 'Plesk' },
  4: { category_tag: 'litespeed', category_name: 'LiteSpeed' },
  5: { category_tag: 'softaculous', category_name: 'Softaculous' },
}

const packages: Record<
  string,
  { services_name: string; services_category: number; cost: string } | undefined
> = {
  10682: { services_name: 'cPanel 100 Accounts', services_category: 1, cost: '45.00' },
  10683: { services_name: 'Cloud cPanel 30 Accounts', services_category: 1, cost: '19.00' },
  5010: { services_name: 'DirectAdmin Lite', services_category: 2, cost: '9.00' },
  5020: { services_name: 'Plesk v12 Web Host', services_category: 3, cost: '25.00' },
  5030: { services_name: 'LiteSpeed 2 Workers', services_category: 4, cost: '30.00' },
  5006: { services_name: 'Softaculous', services_category: 5, cost: '3.50' },
  5007: { services_name: 'Softaculous', services_category: 5, cost: '2.00' },
}

const systems = { linux: 'Linux', freebsd: 'FreeBSD', windows: 'Windows' }

function place(call: Call) {
  const { body } = call
  const chosen = packages[textOf(body.package)]
  const months = Number(body.frequency)
  const ip = textOf(body.ip)
  if (!chosen) return refuse('Please choose a package.')
  if (!isAddress(ip)) refuse('Please enter the IP address of your server.', { as: 'errors', status: 200 })
  if (!body.tos) refuse('Please accept the terms.', { as: 'text' })
  if (body.coupon && !coupons[textOf(body.coupon)]) refuse(`There is no coupon ${textOf(body.coupon)}.`)

  const iids = takeOrder(call, services, {
    service: id =>
      license({
        license_id: id,
        license_ip: ip,
        license_hostname: '',
        license_key: `LIC-${id}`,
        services_name: chosen.services_name,
        cost: chosen.cost,
      }),
    amount: couponPrice(Number(chosen.cost) * months, body.coupon),
    description: `${chosen.services_name}, ${months} months`,
  })
  return { success: 1, iids }
}

export default {
  'GET /licenses/order': () => ({
    currencySymbol: '$',
    serviceCategories,
    serviceTypes: packages,
    packageCosts: Object.fromEntries(Object.entries(packages).map(([id, one]) => [id, one?.cost])),
  }),
  'POST /licenses/order': place,

  ...serviceEndpoints(services, {
    'GET /': call =>
      serviceDetails(call, {
        client_links: [
          clientLink('change_ip', 'Change IP', 'fas fa-map-marker-alt'),
          clientLink('change_os', 'Change OS', 'fab fa-linux'),
          ...commonLinks,
        ],
      }),
    'POST /change_ip': ({ service, body }) => {
      const ip = textOf(body.ip)
      if (!isAddress(ip)) refuse('This is not an IP address.', { as: 'text' })
      service.license_ip = ip
      return { text: `, the license is now for ${ip}.` }
    },
    'GET /change_os': ({ service }) => ({ os: systems, current: service.license_os }),
    'POST /change_os': ({ service, body }) => {
      const os = textOf(body.os)
      if (!(os in systems)) refuse('There is no such system.', { as: 'text', status: 200 })
      service.license_os = os
      return { text: 'The license is now for another system.' }
    },
  }),
} satisfies Endpoints
