import { serviceRoutes } from '@/core/services/serviceRoutes'

export default serviceRoutes('scrub_ips', {
  list: () => import('./ScrubIpList.vue'),
  view: () => import('./ViewScrubIp.vue'),
})
