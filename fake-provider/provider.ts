import type { Context } from 'hono'

/** A record as the provider may send it, where the portal reads it as another: with texts for numbers, and with gaps. */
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
  /** What he is here to show, for the list of sample sign-ins. */
  shows: string
  /** An account without services, invoices and tickets. */
  isEmpty?: boolean
  /** Thousands of servers and invoices. */
  hasThousands?: boolean
  isLocked?: boolean
  /** What the sign-in asks him for beside the password. */
  asksFor?: 'tfa' | 'verify' | 'captcha'
  locale?: string
}

/** One signed-in customer; his records live and end with it. */
export interface Session {
  id: string
  customer: Customer
  provider: Provider
}

export interface Provider {
  customers: Customer[]
  sessions: Map<string, Session>
  openSession: (customer: Customer, id?: string) => Session
  /** A number that no other record of any session has. */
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

/** Answers a call with a record, with a `Response`, or with nothing where there is no such record. */
export type Endpoint<Given = Call> = (call: Given) => unknown

/** By method and path: `'GET /vps/:id'`. */
export type Endpoints<Given = Call> = Record<string, Endpoint<Given>>

/** The forms in which the provider says no; its parts were written by different people. */
const refusals = {
  message: (reasons: string[]) => ({ message: reasons.join(' ') }),
  text: (reasons: string[]) => ({ text: reasons.join(' ') }),
  errors: (reasons: string[]) => ({ errors: reasons }),
  numberedErrors: (reasons: string[]) => ({ errors: Object.fromEntries(reasons.entries()) }),
  messages: (reasons: string[]) => ({ message: reasons.map(text => ({ text })) }),
}

/** A request that the provider refuses; thrown by endpoints. */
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
  /** Some refusals come with the status 200, and only `success` tells them from an answer. */
  status?: number
  /** The input that is wrong. */
  field?: string
}

/** Ends a request: `refuse('This name is taken.', { as: 'errors' })`. */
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

/** Records of a session, made when it first needs them. */
export function recordsOf<Records>(fresh: (session: Session) => Records) {
  const bySession = new WeakMap<Session, { records: Records }>()
  return (session: Session): Records => {
    const known = bySession.get(session) ?? { records: fresh(session) }
    bySession.set(session, known)
    return known.records
  }
}

/** Records that every customer has but one whose account is empty. */
export const samplesOf = <Row>(samples: () => Row[]) =>
  recordsOf(({ customer }) => (customer.isEmpty ? [] : samples()))

/** A field of a request's body as text; nothing where it holds none. */
export const textOf = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : ''

/** Where the provider answers, for the addresses that it names. */
export const originOf = ({ context }: OpenCall) => new URL(context.req.url).origin
