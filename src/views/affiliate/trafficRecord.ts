import type { Read } from '@/core/api/readAs'

/** A visit to the public website through a customer's link. The visitor's browser sent the URLs: don't trust them. */
export const trafficRecord = {
  traffic_timestamp: '',
  traffic_ip: '',
  traffic_url: '',
  traffic_referer: '',
}
export type AffiliateTrafficRecord = Read<typeof trafficRecord>
