import { refuse, textOf, type Call, type Endpoints } from '../provider'
import { coupons } from '../pages/services'
import { addInvoice } from '../records/billing'
import { floatingIp, floatingIpsOf } from '../records/floatingIps'
import { billingDetails, clientLink, commonLinks, serviceDetails } from '../services'

const offers = [
  { services_id: 901, services_name: 'Floating IP', services_cost: '3.00' },
  { services_id: 902, services_name: 'Floating IP with DDoS protection', services_cost: '9.00' },
]

const find = ({ session, params }: Call) =>
  floatingIpsOf(session).find(({ floating_ip_id }) => String(floating_ip_id) === params.id) ??
  refuse('There is no such floating IP.', { status: 404 })

const isAddress = (text: unknown) => /^(\d{1,3}\.){3}\d{1,3}$/.test(textOf(text))

function price({ body }: Call) {
  const offer = offers.find(({ services_id }) => services_id === body.serviceType)
  const code = textOf(body.coupon)
  const coupon = coupons[code]
  const errors = [
    ...(offer ? [] : ['Please choose a package.']),
    ...(code && !coupon ? [`There is no coupon ${code}.`] : []),
  ]
  const cost = Number(offer?.services_cost)
  const off = coupon?.type === 1 ? (cost * (coupon.amount ?? 0)) / 100 : (coupon?.amount ?? 0)
  return {
    continue: errors.length === 0,
    errors,
    serviceType: offer?.services_id,
    coupon: code,
    packageCost: offer?.services_cost,
    totalCost: Math.max(cost - off, 0).toFixed(2),
    offer,
  }
}

export default {
  'GET /floating_ips/order': () => ({ currencySymbol: '$', serviceTypes: offers }),
  'PUT /floating_ips/order': price,
  'POST /floating_ips/order': call => {
    const { offer, totalCost, ...answer } = price(call)
    if (!offer || !answer.continue) return answer

    const { session } = call
    const id = session.provider.nextId()
    floatingIpsOf(session).push(
      floatingIp({
        floating_ip_id: id,
        floating_ip_username: `floating${id}`,
        floating_ip_ip: '',
        floating_ip_target_ip: '',
        floating_ip_status: 'pending',
        repeat_invoices_cost: offer.services_cost,
        services_name: offer.services_name,
      }),
    )
    const invoice = addInvoice(session, {
      module: 'floating_ips',
      service: id,
      amount: totalCost,
      description: offer.services_name,
    })
    return { continue: 1, iids: [invoice] }
  },

  'GET /floating_ips/:id': call => {
    const service = find(call)
    return serviceDetails(service, {
      package: service.services_name,
      client_links: [clientLink('change_ip', 'Change IP', 'fas fa-map-marker-alt'), ...commonLinks],
      billingDetails: billingDetails({ service_cost_info: service.repeat_invoices_cost }),
      usage_count: 1,
      extraInfoTables: {
        floating_ip: {
          title: 'Connection Information',
          rows: [
            { desc: 'Floating IP', value: service.floating_ip_ip },
            { desc: 'Target IP', value: service.floating_ip_target_ip },
          ],
        },
        tutorials: {
          title: 'Tutorials',
          rows: [{ desc: 'Linux', value: 'Add the address to the loopback interface of your server.' }],
        },
      },
    })
  },
  'POST /floating_ips/:id/change_ip': call => {
    if (!isAddress(call.body.ip)) refuse('This is not an IP address.')
    find(call).floating_ip_target_ip = textOf(call.body.ip)
    return { text: `, the floating IP now leads to ${textOf(call.body.ip)}.` }
  },
} satisfies Endpoints
