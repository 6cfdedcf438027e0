import { isRecord } from '@/core/api/answers'
import { browserStorage } from './browserStorage'

/** The signed-in customer; after a sign-in the whole answer of that request. */
export interface UserRecord {
  sessionId?: string | null
  account_id?: number | string
  account_lid?: string
  ima?: string
  name?: string
  gravatar?: string
  [field: string]: unknown
}

export interface SignInBody {
  login: string
  passwd: string
  remember?: boolean
  tfa?: string
  verify?: string
  captcha?: string
}

export interface SignUpBody extends SignInBody {
  tos: boolean
  email_confirmation?: string
  'cf-turnstile-response'?: string
}

/** What the provider tells everybody who comes to sign in. */
export interface SignInOptions {
  logo: string
  /** The image's address. */
  captcha: string
  language: string
  counts: Record<'vps' | 'websites' | 'servers', number | string>
}

/** The customer as the browser remembers him; a spoilt record counts as none. */
export function storedUser(): UserRecord {
  try {
    const user: unknown = JSON.parse(browserStorage.getItem('user') ?? '{}')
    return isRecord(user) ? (user as UserRecord) : {}
  } catch {
    return {}
  }
}
