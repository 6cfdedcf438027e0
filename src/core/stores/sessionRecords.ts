import { isRecord } from '@/core/api/answers'
import { maybe, readAs, readBy, type Read } from '@/core/api/readAs'
import { settings } from '@/core/settings'
import { browserStorage } from './browserStorage'

const user = {
  sessionId: maybe(''),
  account_id: maybe(0),
  account_lid: maybe(''),
  ima: maybe(''),
  name: maybe(''),
  gravatar: maybe(''),
}

/** The signed-in customer; after a sign-in the whole answer of that request. */
export type UserRecord = Partial<Read<typeof user>> & Record<string, unknown>

export const userRecord = readBy((answer = {}): UserRecord | undefined =>
  isRecord(answer) ? { ...answer, ...readAs(user, answer) } : undefined,
)

/** An answer that begins a session. */
export const sessionAnswer = readBy(answer => {
  const { sessionId, ...customer } = readAs(userRecord, answer)
  return sessionId ? { ...customer, sessionId } : undefined
})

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
export const signInOptions = {
  logo: settings.logoUrl,
  /** The image's address. */
  captcha: '',
  language: 'en-US',
  counts: { vps: 0, websites: 0, servers: 0 },
}

/** The customer as the browser remembers him; a spoilt record counts as none. */
export function storedUser(): UserRecord {
  try {
    return readAs(userRecord, JSON.parse(browserStorage.getItem('user') ?? '{}'))
  } catch {
    return {}
  }
}
