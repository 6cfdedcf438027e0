/** A visit that reached the public web site by the customer's links. The addresses come from visitors' browsers. */
export interface AffiliateTrafficRecord {
  traffic_timestamp: string
  traffic_ip: string
  traffic_url: string
  traffic_referer: string
}
