/** A visit that reached the public web site by the customer's links. The addresses come from visitors' browsers. */
export const trafficRecord = {
  traffic_timestamp: '',
  traffic_ip: '',
  traffic_url: '',
  traffic_referer: '',
}
export type AffiliateTrafficRecord = typeof trafficRecord
