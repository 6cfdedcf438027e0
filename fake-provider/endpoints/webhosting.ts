import { emptyHost } from '@/views/webhosting/websiteStore'
import { archive } from '../archive'
import { isHostName } from '../checks'
import { couponPrice, coupons, takeOrder } from '../orders'
import { originOf, refuse, textOf, type Call, type Endpoints } from '../provider'
import { services, website, type WebsiteRecord } from '../records/webhosting'
import { reverseDns } from '../reverseDns'
import { addressOf, clientLink, commonLinks, serviceDetails, serviceEndpoints } from '../services'
import { registerDomain } from './domainOrders'

const packages = [
  { services_id: 11363, services_name: 'Web hosting, 10 GB', services_cost: '6.00' },
  { services_id: 11364, services_name: 'Web hosting, 50 GB', services_cost: '12.00' },
  { services_id: 11365, services_name: 'Web hosting, 200 GB', services_cost: '24.00' },
]
const features = {
  11363: ['10 GB of space', '1 web site', '10 mailboxes'],
  11364: ['50 GB of space', '10 web sites', '100 mailboxes'],
  11365: ['200 GB of space', 'Any number of web sites', 'Any number of mailboxes'],
}
const offers = [{ service_offer_id: 5, name: 'First three months', intro_cost: '1.00', intro_frequency: 3 }]

function judge({ body }: Call) {
  const chosen = packages.find(({ services_id }) => services_id === body.packageId)
  const offer = offers.find(({ service_offer_id }) => service_offer_id === body.serviceOfferId)
  const errors = [
    ...(chosen ? [] : ['Please choose a package.']),
    ...(isHostName(textOf(body.hostname)) ? [] : ['Please enter a full domain name.']),
    ...(body.coupon && !coupons[textOf(body.coupon)] ? [`There is no coupon ${textOf(body.coupon)}.`] : []),
    ...(offer && body.period !== offer.intro_frequency ? ['The offer has another period.'] : []),
  ]
  const cost = offer?.intro_cost ?? Number(chosen?.services_cost) * Number(body.period)
  return { errors, chosen, amount: couponPrice(cost, body.coupon) }
}

function place(call: Call) {
  const { errors, chosen, amount } = judge(call)
  if (!chosen || errors.length) return refuse(errors, { as: 'errors', status: 200 })
  const hostname = textOf(call.body.hostname)
  const domainInvoices = call.body.registerDomain ? registerDomain(call, hostname) : []
  const siteInvoices = takeOrder(call, services, {
    service: id =>
      website({
        website_id: id,
        website_hostname: hostname,
        website_username: `site${id}`,
        website_ip: addressOf(id),
        repeat_invoices_cost: chosen.services_cost,
        services_name: chosen.services_name,
      }),
    amount,
    description: `${chosen.services_name}: ${hostname}`,
  })
  // The domain registration has an invoice of its own.
  return { success: 1, real_iids: [...siteInvoices, ...domainInvoices] }
}

const extraIps = new WeakMap<WebsiteRecord, string[]>()
const backupsOf = ({ website_username }: WebsiteRecord) =>
  ['2026-12-20', '#2026-12-13'].map(day => ({ name: `${website_username} ${day}.tar`, size: '4 KB' }))

export default {
  'GET /websites/order': () => ({
    currencySymbol: '$',
    step: 'order_form',
    website: '',
    period: 1,
    serviceOfferId: 0,
    serviceTypes: packages,
    serviceOffers: offers,
    packges: features,
    enableDomainRegistering: 1,
  }),
  'PUT /websites/order': call => {
    const { errors } = judge(call)
    return { continue: errors.length ? 0 : 1, errors }
  },
  'POST /websites/order': place,

  ...serviceEndpoints(services, {
    'GET /': call => {
      const { website_hostname } = call.service
      return serviceDetails(call, {
        client_links: [
          clientLink('login', 'Login', 'fas fa-right-to-bracket'),
          clientLink('buy_ip', 'Buy IP', 'fas fa-map-marker-alt'),
          clientLink('backups', 'Download Backups', 'fas fa-box-archive'),
          clientLink('migration', 'Migration', 'fas fa-truck'),
          clientLink('reverse_dns', 'Reverse DNS', 'fas fa-globe'),
          ...commonLinks,
        ],
        serviceMaster: { ...emptyHost, website_name: 'hosting8.halvex.example' },
        extraInfoTables: {
          links: {
            title: 'External Links',
            rows: [
              { id: 'login', desc: 'Control panel', value: `${originOf(call)}/provider?panel=1` },
              { desc: 'Web mail', value: `${originOf(call)}/provider?mail=1` },
            ],
          },
          preview: {
            title: 'Website Preview',
            rows: [{ desc: website_hostname, value: `https://${website_hostname}/` }],
          },
          dns: {
            title: 'Default DNS Servers',
            rows: ['ns1', 'ns2'].map(desc => ({ desc, value: `${desc}.halvex.example` })),
          },
        },
      })
    },
    'GET /login': call => ({ location: `${originOf(call)}/provider?panel=1` }),
    'GET /buy_ip': call => {
      const ips = extraIps.get(call.service) ?? []
      const cancel_link = `${originOf(call)}/provider?cancel=ip`
      const ipsDetails = ips.map(ip => ({ ip, cancel_link }))
      return { ipsDetails, ipCount: ips.length, ipCost: '2', currency: 'USD', currencySymbol: '$' }
    },
    'POST /buy_ip': ({ service, body }) => {
      const ips = extraIps.get(service) ?? []
      if (body.action !== 'buy_ip') refuse('Nothing was ordered.', { as: 'text' })
      if (ips.length >= 2) refuse('This site can have no more addresses.', { as: 'text', status: 200 })
      extraIps.set(service, [...ips, `198.51.100.${180 + ips.length}`])
      return { text: 'The address has been added to your site.' }
    },
    'GET /backups': ({ service, query }) => {
      if (query.download === undefined) return backupsOf(service)
      const backup = backupsOf(service).find(({ name }) => name === query.download)
      if (!backup) return refuse('There is no such backup.', { status: 404 })
      return {
        name: backup.name.replace(' ', '-'),
        file: archive('index.html', `<h1>${service.website_hostname} – größer</h1>`),
      }
    },
    'POST /migration': ({ body }) => {
      if (!textOf(body.custPortal)) refuse('Please tell where your site is now.', { as: 'text' })
      return { text: ', support has a ticket about your move.' }
    },
    ...reverseDns<WebsiteRecord>(({ website_ip, website_hostname }) => ({ [website_ip]: website_hostname })),
  }),
} satisfies Endpoints
