import type { UnpaidInvoice } from '@/core/services/invoices/unpaidSums'

export interface CartInvoiceRow extends UnpaidInvoice {
  invoices_id: number
  /** What payments name the invoice by. */
  service_label: string
  invoices_module: string
  invoices_service: number | string
  invoices_description: string
  invoices_date: string
  service_status?: string
}

export interface PaymentMethod {
  name: string
  description: string
  icon: string
  /** The least amount that it takes. */
  min?: number | string
  available: boolean | number | string
}

export interface ServerEntry {
  server_id: number | string
  server_comment?: string | null
  server_dedicated_hd1?: unknown
  server_dedicated_hd2?: unknown
  server_extra?: string | null
}

export interface CartRecord {
  invrows: Record<string, CartInvoiceRow>
  currencySymbol: string
  paymentMethodsData: Record<string, PaymentMethod>
  modules: Record<string, string>
  modules_counts: Record<string, number>
  prepay: number | string
  payssion_min?: number | string
  cc_auto?: number | string
  currency_arr: string[]
  invoice_days: number | string
  hds?: { id: unknown; short_desc: string }[] | null
  serverInfo?: ServerEntry[] | null
}
