import { Hono, type Context } from 'hono'
import { getCookie, setCookie } from 'hono/cookie'
import { cors } from 'hono/cors'
import { behave } from './behaviour'
import { sampleCustomers } from './customers'
import {
  refuse,
  Refusal,
  type Call,
  type Endpoint,
  type Endpoints,
  type OpenCall,
  type Provider,
} from './provider'

interface Area {
  /** Endpoints that require a session. */
  default?: Endpoints
  /** Endpoints that work without a session. */
  open?: Endpoints<OpenCall>
}

const areas = Object.values(import.meta.glob<Area>(['./endpoints/*.ts', '!**/*.test.ts'], { eager: true }))
/** Endpoints outside the API: the provider's older pages, and the stand-ins for third-party scripts. */
const pages = Object.values(import.meta.glob<Area>(['./pages/*.ts', '!**/*.test.ts'], { eager: true }))

/** Creates the provider's state with the sample customers. Takes over the sessions of an earlier provider, if any. */
function createState(before?: Provider): Provider {
  let lastId = 20_000
  const provider: Provider = {
    customers: sampleCustomers(),
    sessions: new Map(),
    nextId: () => ++lastId,
    openSession(customer, id = `session-${crypto.randomUUID()}`) {
      const session = { id, customer, provider }
      provider.sessions.set(id, session)
      return session
    },
  }
  before?.sessions.forEach(({ customer }, id) => {
    const known = provider.customers.find(({ login }) => login === customer.login)
    provider.openSession(known ?? customer, id)
  })
  return provider
}

async function bodyOf({ req }: Context): Promise<Record<string, unknown>> {
  if (['GET', 'HEAD'].includes(req.method)) return {}
  const text = await req.text()
  if (req.header('Content-Type')?.includes('urlencoded')) return Object.fromEntries(new URLSearchParams(text))
  return text ? (JSON.parse(text) as Record<string, unknown>) : {}
}

const asResponse = (answer: unknown) => {
  if (answer instanceof Response) return answer
  if (answer === undefined) throw new Refusal(404, { message: 'There is no such record.' })
  return Response.json(answer)
}

/** Creates a stand-in for the provider's API, its older pages and third-party scripts. Its `fetch` answers requests. */
export function createProvider(before?: Provider) {
  const provider = createState(before)
  const app = new Hono()

  const openCall = async (context: Context): Promise<OpenCall> => ({
    provider,
    context,
    params: context.req.param() as Record<string, string>,
    query: context.req.query(),
    body: await bodyOf(context),
  })

  const sessionOf = ({ req }: Context) =>
    provider.sessions.get(req.header('sessionid') ?? '') ??
    refuse('Your session has expired. Please sign in again.', { status: 401 })

  const routesOf = <Given>(
    base: string,
    endpoints: Endpoints<Given>,
    call: (context: Context) => Promise<Given>,
  ) =>
    Object.entries<Endpoint<Given>>(endpoints).map(([pattern, endpoint]) => {
      const [method = '', path = ''] = pattern.split(' ')
      const answer = async (context: Context) => asResponse(await endpoint(await call(context)))
      return { method, path: base + path.replace(/^\/$/, ''), answer }
    })

  app.use(cors({ origin: '*', exposeHeaders: ['Content-Disposition'] }))
  app.use(async (context, next) => {
    const { path } = context.req
    const answer = async () => {
      await next()
      // The panel's own pages identify the customer by a cookie.
      const session = context.req.header('sessionid')
      if (session) setCookie(context, 'panel', session, { path: '/', httpOnly: true })
      return context.res
    }
    // Pages under /provider always respond normally, because one of them changes the behaviour.
    const told = path.startsWith('/provider') ? '' : (getCookie(context, 'provider') ?? '')
    context.res = await behave(told, path, answer)
  })

  const signedInCall = async (context: Context): Promise<Call> => ({
    session: sessionOf(context),
    ...(await openCall(context)),
  })
  const routes = [
    ...areas.flatMap(area => [
      ...routesOf('/apiv2', area.open ?? {}, openCall),
      ...routesOf('/apiv2', area.default ?? {}, signedInCall),
    ]),
    ...pages.flatMap(page => routesOf('', page.open ?? {}, openCall)),
  ]
  // Register fixed paths before patterns that also match them: /vps/order before /vps/:id.
  const variables = ({ path }: { path: string }) => path.split(':').length
  for (const { method, path, answer } of routes.sort((a, b) => variables(a) - variables(b))) {
    app.on(method, path, answer)
  }

  app.notFound(({ req }) =>
    Response.json({ message: `The provider has no ${req.method} ${req.path}` }, { status: 404 }),
  )
  app.onError(error => {
    if (error instanceof Refusal) return Response.json(error.body, { status: error.status })
    console.error(error)
    return Response.json({ message: 'The provider has failed.' }, { status: 500 })
  })

  return { ...provider, fetch: (request: Request) => app.fetch(request) }
}
