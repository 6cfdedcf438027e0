import type { Customer } from './provider'

/** The correct code for the authenticator, e-mail and captcha of every sample account. */
export const sampleCode = '123456'

const password = 'Halvex#2026'

export const sampleCustomers = (): Customer[] => [
  {
    login: 'kim@example.com',
    password,
    name: 'Kim Sample',
    account_id: 1001,
    shows: 'a lively account',
  },
  {
    login: 'tfa@example.com',
    password,
    name: 'Toni Factor',
    account_id: 1002,
    shows: `asked for an authenticator code (${sampleCode})`,
    asksFor: 'tfa',
  },
  {
    login: 'code@example.com',
    password,
    name: 'Cody Mail',
    account_id: 1003,
    shows: `asked for an e-mail code (${sampleCode})`,
    asksFor: 'verify',
  },
  {
    login: 'captcha@example.com',
    password,
    name: 'Cap Tcha',
    account_id: 1004,
    shows: 'asked for a captcha',
    asksFor: 'captcha',
  },
  {
    login: 'new@example.com',
    password,
    name: 'Nele New',
    account_id: 1005,
    shows: 'an empty account',
    isEmpty: true,
  },
  {
    login: 'many@example.com',
    password,
    name: 'Mona Many',
    account_id: 1009,
    shows: 'thousands of servers and invoices',
    hasThousands: true,
  },
  {
    login: 'locked@example.com',
    password,
    name: 'Lou Locked',
    account_id: 1006,
    shows: 'locked out',
    isLocked: true,
  },
  {
    login: 'deutsch@example.com',
    password,
    name: 'Dörte Deutsch',
    account_id: 1007,
    shows: 'an account in German',
    locale: 'de',
  },
  {
    login: 'arabic@example.com',
    password,
    name: 'أمل الحلو',
    account_id: 1008,
    shows: 'an account in Arabic',
    locale: 'ar',
  },
]
