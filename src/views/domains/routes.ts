import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes(
  'domains',
  {
    list: () => import('./DomainsList.vue'),
    order: () => import('./OrderDomain.vue'),
    view: () => import('./ViewDomain.vue'),
  },
  { texts: ['domains', 'validation'], order: '/:hostname?/:type(register|transfer)?' },
)
