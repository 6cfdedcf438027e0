import { emptyAccount, type AccountRecord } from '@/core/stores/accountRecord'
import type { AccountAnswer } from '@/core/stores/accountStore'
import { recordsOf, type Customer } from '../provider'

export const accountRecord = (customer: Customer, changes: Partial<AccountRecord> = {}): AccountRecord => ({
  ...emptyAccount(),
  account_id: customer.account_id,
  account_lid: customer.login,
  status: 'active',
  pin: 4711,
  name: customer.name,
  email: customer.login,
  locale: customer.locale ?? 'auto',
  last_login: '2026-12-21 18:42:10',
  last_login_ip: '192.0.2.44',
  ...changes,
})

export const accountOf = recordsOf(({ customer }): AccountAnswer => ({
  custid: customer.account_id,
  ima: 'client',
  data: accountRecord(customer),
  ip: '192.0.2.44',
  oauthproviders: {},
  oauthconfig: { callback: '/oauth/callback.php', providers: {} },
  oauthadapters: [],
  limits: [],
  gravatar: '/provider/avatar.svg',
  language: 'en-US',
  countryCurrencies: { US: 'USD', DE: 'EUR' },
  enableLocales: true,
  enableCurrencies: false,
}))
