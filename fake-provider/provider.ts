import type { Context } from 'hono'

/** A record as the provider may send it: numbers may be strings, and fields may be missing or null. */
export type Sent<Value> = unknown extends Value
  ? unknown
  : Value extends boolean | number | string
    ? boolean | number | string
    : Value extends (infer Entry)[]
      ? Sent<Entry>[]
      : { [Field in keyof Value]?: Sent<Value[Field]> | null }

export interface Customer {
  login: string
  password: string
  name: string
  account_id: number
  /** What this account demonstrates, for the list of sample sign-ins. */
  shows: string
  /** The account has no services, invoices or tickets. */
  isEmpty?: boolean
  /** The account has thousands of servers, invoices and tickets. */
  hasThousands?: boolean
  isLocked?: boolean
  /** What the customer must enter to sign in, besides the password. */
  asksFor?: 'tfa' | 'verify' | 'captcha'
  locale?: string
}

/** A signed-in customer. Each session has its own copy of the sample records, which is lost when the session ends. */
export interface Session {
  id: string
  customer: Customer
  provider: Provider
}

export interface Provider {
  customers: Customer[]
  sessions: Map<string, Session>
  openSession: (customer: Customer, id?: string) => Session
  /** Returns an id that is unique across all sessions. */
  nextId: () => number
}

export interface OpenCall {
  provider: Provider
  params: Record<string, string>
  query: Record<string, string>
  body: Record<string, unknown>
  context: Context
}

export interface Call extends OpenCall {
  session: Session
}

/** Returns a record, a `Response`, or `undefined` if there is no such record. */
export type Endpoint<Given = Call> = (call: Given) => unknown

/** Endpoints by method and path, such as `'GET /vps/:id'`. */
export type Endpoints<Given = Call> = Record<string, Endpoint<Given>>

/** The formats in which the provider refuses a request. They differ between the parts of its API. */
const refusals = {
  message: (reasons: string[]) => ({ message: reasons.join(' ') }),
  text: (reasons: string[]) => ({ text: reasons.join(' ') }),
  errors: (reasons: string[]) => ({ errors: reasons }),
  numberedErrors: (reasons: string[]) => ({ errors: Object.fromEntries(reasons.entries()) }),
  messages: (reasons: string[]) => ({ message: reasons.map(text => ({ text })) }),
}

/** Thrown by endpoints to refuse a request. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: object,
  ) {
    super(JSON.stringify(body))
  }
}

interface RefusalDetails {
  as?: keyof typeof refusals
  /** Some refusals have the status 200 and can be recognised only by `success: false`. */
  status?: number
  /** The name of the invalid form field. */
  field?: string
}

/** Refuses a request and ends the endpoint: `refuse('This name is taken.', { as: 'errors' })`. */
export function refuse(
  reasons: string | string[],
  { as = 'message', status = 422, field }: RefusalDetails = {},
): never {
  throw new Refusal(status, {
    ...(status === 200 && { success: false }),
    ...refusals[as]([reasons].flat()),
    ...(field && { field }),
  })
}

/** Returns a getter for a session's records. They are created on first use. */
export function recordsOf<Records>(fresh: (session: Session) => Records) {
  const bySession = new WeakMap<Session, { records: Records }>()
  return (session: Session): Records => {
    const known = bySession.get(session) ?? { records: fresh(session) }
    bySession.set(session, known)
    return known.records
  }
}

/** Like `recordsOf`, but returns an empty list for customers whose account is empty. */
export const samplesOf = <Row>(samples: () => Row[]) =>
  recordsOf(({ customer }) => (customer.isEmpty ? [] : samples()))

/** Returns a string or number as a string, and an empty string for any other value. */
export const textOf = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : ''

/** Returns the provider's own origin, for the addresses in its responses. */
export const originOf = ({ context }: OpenCall) => new URL(context.req.url).origin
