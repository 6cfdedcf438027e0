import type { Read } from '@/core/api/readAs'

/** A visit that reached the public web site by the customer's links. The addresses come from visitors' browsers. */
export const trafficRecord = {
  traffic_timestamp: '',
  traffic_ip: '',
  traffic_url: '',
  traffic_referer: '',
}
export type AffiliateTrafficRecord = Read<typeof trafficRecord>
