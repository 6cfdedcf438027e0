import { anything, maybe, must, readAs, readBy, tableOf, type Read } from '@/core/api/readAs'

/** A payment card with a masked number and the state of its verification. */
const paymentCard = {
  cc: must(''),
  cc_exp: '',
  /** Two small amounts have been charged. The customer has to enter them to verify the card. */
  verify_charged: false,
  verified: false,
}

/** The provider sends 0 if there is no PIN. */
const pin = readBy(value => readAs('', value).replace(/^0$/, ''))

/** Records that no screen reads. */
const records = tableOf(anything)

/** The customer's account. It contains secrets and must never be logged. */
export const accountExample = {
  account_id: 0,
  account_lid: '',
  status: '',
  pin,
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
  email_settings: records,
  extra: records,
  payment_method: 'paypal',
  ima: 'client',
  currency: 'USD',
  timezone: '',
  locale: 'auto',
  gstin: '',
  group: '',
  disable_cc: 0,
  disable_email_notifications: false,
  disable_server_notifications: false,
  disable_reinstall: false,
  disable_reset: false,
  cc: '',
  cc_auto: false,
  cc_exp: '',
  cc_type: '',
  cc_whitelist: 0,
  ccs: tableOf(paymentCard),
  ccs_added: 0,
  fraudrecord_score: '',
  fraudrecord: records,
  maxmind_riskscore: maybe(0),
  maxmind_score: '',
  maxmind: records,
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
  last_login: '',
  last_login_ip: '',
}
export type CreditCardRecord = Read<typeof paymentCard>
export type AccountRecord = Read<typeof accountExample>
