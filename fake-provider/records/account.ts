import { readAs } from '@/core/api/readAs'
import { accountExample, type AccountRecord } from '@/core/stores/accountRecord'
import type { AccountAnswer } from '@/core/stores/accountStore'
import { recordsOf, type Customer } from '../provider'

/** Returns an image that looks like a QR code but contains no data. */
const qrImage = () => {
  const squares = Array.from({ length: 441 }, (_, position) => position).filter(
    position => (position * position * 7 + Math.floor(position / 21) * 11) % 9 < 4,
  )
  const drawn = squares.map(position => `M${position % 21} ${Math.floor(position / 21)}h1v1h-1z`).join('')
  return `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 21 21"><path d="${drawn}"/></svg>`,
  )}`
}

const contact: Partial<AccountRecord> = {
  company: 'Sample Studio',
  address: '12 Harbour Street',
  city: 'Portland',
  state: 'OR',
  zip: '97201',
  phone: '+1 503 555 0112',
  maxmind_riskscore: 4.2,
  cc: '************4242',
}

const sampleCards = (): AccountRecord['ccs'] => ({
  0: { cc: '************4242', cc_exp: '09/2028', verify_charged: true, verified: true },
})

export const accountRecord = (customer: Customer, changes: Partial<AccountRecord> = {}): AccountRecord => ({
  ...readAs(accountExample, {}),
  ccs: {},
  account_id: customer.account_id,
  account_lid: customer.login,
  status: 'active',
  pin: '4711',
  name: customer.name,
  country: 'US',
  timezone: 'America/New_York',
  ...(customer.isEmpty ? { payment_method: '' } : { ...contact, ccs: sampleCards() }),
  email: customer.login,
  locale: customer.locale ?? 'auto',
  last_login: '2026-12-21 18:42:10',
  last_login_ip: '192.0.2.44',
  '2fa_google_key': 'JBSWY3DPEHPK3PXP',
  '2fa_google_split': 'JBSW Y3DP EHPK 3PXP',
  '2fa_google_qr': qrImage(),
  '2fa_google_enabled': customer.asksFor === 'tfa',
  ...changes,
})

export const accountOf = recordsOf(({ customer }): AccountAnswer => ({
  custid: customer.account_id,
  ima: 'client',
  data: accountRecord(customer),
  ip: '192.0.2.44',
  oauthproviders: {},
  oauthconfig: {
    callback: '/oauth/callback.php',
    providers: {
      Google: { linked: !customer.isEmpty, account: customer.login, url: '' },
      GitHub: { linked: !customer.isEmpty, account: '', url: 'https://github.com/kim-sample' },
      Facebook: { linked: false, account: '', url: '' },
    },
  },
  oauthadapters: customer.isEmpty ? {} : { Google: {} },
  limits: [],
  gravatar: '/provider/avatar.svg',
  language: 'en-US',
  countryCurrencies: { US: 'USD', DE: 'EUR', GB: 'GBP' },
  enableLocales: true,
  enableCurrencies: true,
}))
