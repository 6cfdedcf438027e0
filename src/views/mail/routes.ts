import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes(
  'mail',
  {
    list: () => import('./MailList.vue'),
    order: () => import('./OrderMail.vue'),
    view: () => import('./ViewMail.vue'),
  },
  // A single message of the log.
  { view: ['/:link(info)/:message'] },
)
