import { refuse, textOf, type Endpoints } from '../provider'
import { services } from '../records/ssl'
import { clientLink, commonLinks, serviceDetails, serviceEndpoints } from '../services'

const approvers = (hostname: string) => {
  const domain = hostname.split('.').slice(-2).join('.')
  return ['admin', 'administrator', 'hostmaster', 'postmaster', 'webmaster'].map(name => `${name}@${domain}`)
}

const isOld = ({ ssl_order_date }: { ssl_order_date: string }) => ssl_order_date < '2026'

export default serviceEndpoints(services, {
  // A certificate's own fields are at the top level, next to the fields that all services have. For older certificates,
  // the response has only their own fields.
  'GET /': call => {
    const { serviceInfo, ...details } = serviceDetails(call, {
      client_links: [
        clientLink('change_approver_email', 'Change Approver Email', 'far fa-envelope'),
        ...commonLinks,
      ],
    })
    return isOld(call.service) ? serviceInfo : { ...serviceInfo, ...details }
  },
  'GET /change_approver_email': ({ service }) => ({ emails: approvers(service.ssl_hostname) }),
  'POST /change_approver_email': ({ service, body }) => {
    const email = textOf(body.approver_email)
    if (!approvers(service.ssl_hostname).includes(email)) refuse('This address can approve nothing.')
    service.ssl_approver_email = email
    return { text: `The request for approval has been sent to ${email}.` }
  },
}) satisfies Endpoints
