/** A card as the provider lists it: masked, with the state of its verification. */
export interface PaymentCard {
  cc: string
  cc_exp?: string
  /** The two small amounts have been charged; the customer has yet to tell them. */
  verify_charged?: boolean | number
  verified?: boolean | number
}

/** The provider writes a switch as 0 or 1, at times as text; `isYes` reads it. */
export type Switch = boolean | number | string

/** The customer's account. The record holds secrets and is never written to the console. */
export interface AccountRecord {
  account_id: number | string
  account_lid: string
  status: string
  pin: number | string
  name: string
  company: string
  address: string
  address2: string
  city: string
  state: string
  zip: string
  country: string
  phone: string
  timezone?: string
  email: string
  email_abuse: string
  email_invoices: string
  email_settings: Record<string, unknown>
  extra: Record<string, unknown>
  payment_method: string
  ima: string
  currency: string
  locale?: string | null
  gstin: string
  group: string
  disable_cc: number
  disable_email_notifications: Switch
  disable_server_notifications: Switch
  disable_reinstall: Switch
  disable_reset: Switch
  cc: string
  cc_auto: string
  cc_exp: string
  cc_type: string
  cc_whitelist: number
  ccs: Record<string, PaymentCard>
  ccs_added: number
  fraudrecord_score: string
  fraudrecord: Record<string, unknown>
  maxmind_riskscore: number | null
  maxmind_score: string
  maxmind: Record<string, unknown>
  picture: string
  affiliate_dock_title: string
  affiliate_dock_description: string
  affiliate_payment_method: string
  affiliate_paypal: string
  referrer_coupon: string
  reseller_markup: string
  facebook_id: string
  facebook_url: string
  github_id: string
  github_url: string
  google_id: string
  google_url: string
  ssh_key: string
  ssh_key_wrapped: string
  api_key: string
  api_key_wrapped: string
  '2fa_google_key': string
  '2fa_google_enabled': Switch
  '2fa_google': number
  '2fa_google_split': string
  '2fa_google_qr': string
  last_login?: string
  last_login_ip?: string
}

/** The record before the first answer. */
export const emptyAccount = (): AccountRecord => ({
  account_id: 0,
  account_lid: '',
  status: '',
  pin: 0,
  name: '',
  company: '',
  address: '',
  address2: '',
  city: '',
  state: '',
  zip: '',
  country: '',
  phone: '',
  email: '',
  email_abuse: '',
  email_invoices: '',
  email_settings: {},
  extra: {},
  payment_method: 'paypal',
  ima: 'client',
  currency: 'USD',
  locale: 'auto',
  gstin: '',
  group: '',
  disable_cc: 0,
  disable_email_notifications: 0,
  disable_server_notifications: 0,
  disable_reinstall: 0,
  disable_reset: 0,
  cc: '',
  cc_auto: '0',
  cc_exp: '',
  cc_type: '',
  cc_whitelist: 0,
  ccs: {},
  ccs_added: 0,
  fraudrecord_score: '',
  fraudrecord: {},
  maxmind_riskscore: null,
  maxmind_score: '',
  maxmind: {},
  picture: '',
  affiliate_dock_title: '',
  affiliate_dock_description: '',
  affiliate_payment_method: '',
  affiliate_paypal: '',
  referrer_coupon: '',
  reseller_markup: '',
  facebook_id: '',
  facebook_url: '',
  github_id: '',
  github_url: '',
  google_id: '',
  google_url: '',
  ssh_key: '',
  ssh_key_wrapped: '',
  api_key: '',
  api_key_wrapped: '',
  '2fa_google_key': '',
  '2fa_google_enabled': false,
  '2fa_google': 1,
  '2fa_google_split': '',
  '2fa_google_qr': '',
})
