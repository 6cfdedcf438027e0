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

/** The signed-in customer. After a sign-in, this is the whole answer to that request. */
export type UserRecord = Partial<Read<typeof user>> & Record<string, unknown>

export const userRecord = readBy((answer = {}): UserRecord | undefined =>
  isRecord(answer) ? { ...answer, ...readAs(user, answer) } : undefined,
)

/** An answer that starts a session. It is unreadable without a session id. */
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

/** Public data for the sign-in screen. */
export const signInOptions = {
  logo: settings.logoUrl,
  /** The address of the captcha image. */
  captcha: '',
  language: 'en-US',
  counts: { vps: 0, websites: 0, servers: 0 },
}

/** Returns the signed-in customer from the browser's storage. Ignores a corrupt record. */
export function storedUser(): UserRecord {
  try {
    return readAs(userRecord, JSON.parse(browserStorage.getItem('user') ?? '{}'))
  } catch {
    return {}
  }
}
