/** A button of a service's page; `link` is the last segment of the address that it opens. */
export interface ClientLink {
  link: string
  label: string
  icon: string
  icon_text: string
  help_text: string
}

export interface InfoRow {
  desc: string
  value: string | number | null
  id?: string
}

/** Lines of a description and a value, or a table with a header. */
export type InfoTable =
  | { title: string; type?: undefined; rows: InfoRow[] }
  | { title: string; type: 'table'; size?: number; header: string[]; rows: (string | number | null)[][] }

export interface BillingDetails {
  service_last_invoice_date: string
  service_payment_status: string
  service_frequency: string
  next_date: string
  service_next_invoice_date: string
  service_currency: string
  service_currency_symbol: string
  service_cost_info: string | number
  service_coupon?: string
  service_extra?: unknown
  service_module?: string
}

/** What the provider answers of one service. */
export interface ServiceDetails<Row> {
  serviceInfo: Row
  client_links: ClientLink[]
  billingDetails: BillingDetails
  custCurrency: string
  custCurrencySymbol: string
  package: string
  serviceExtra: unknown
  extraInfoTables?: Record<string, InfoTable | undefined>
}

/** The operating systems that a server can have: by distribution, then by template, the version's name. */
export type SystemTemplates = Record<string, Record<string, string> | undefined>

export interface ServiceType {
  services_id: number
  services_name: string
  services_cost: string
  services_category: number
  services_buyable: number
  services_type: number
  services_field1: string
  services_field2: string
  services_module: string
}

export const emptyServiceType = (module: string): ServiceType => ({
  services_id: 0,
  services_name: '',
  services_cost: '',
  services_category: 0,
  services_buyable: 0,
  services_type: 0,
  services_field1: '',
  services_field2: '',
  services_module: module,
})
