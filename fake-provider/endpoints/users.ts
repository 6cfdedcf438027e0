import { refuse, textOf, type Call, type Endpoints, type OpenCall } from '../provider'
import { user, usersOf } from '../records/users'

const find = ({ session, params }: Call) =>
  usersOf(session).find(({ id }) => String(id) === params.id) ??
  refuse('There is no such user.', { status: 404 })

const taken = ['kim', 'robin', 'admin']

/** Returns the form's values. Refuses the request if the username is taken, unless the user already has it. */
function valuesOf({ body, provider }: OpenCall, ownName?: string) {
  const username = textOf(body.username)
  const isTaken =
    taken.includes(username.toLowerCase()) || provider.customers.some(({ login }) => login === username)
  if (isTaken && username !== ownName) refuse(`The username ${username} is taken.`, { as: 'errors' })
  return { firstName: textOf(body.firstName), lastName: textOf(body.lastName), username }
}

export const open = {
  'POST /register': call => {
    const { provider, body, context } = call
    const values = valuesOf(call)
    const id = provider.nextId()
    // A signed-in customer adds a user to the account. A visitor gets a new account and signs in to it next.
    const session = provider.sessions.get(context.req.header('sessionid') ?? '')
    if (session) usersOf(session).push(user({ id, ...values }))
    else
      provider.customers.push({
        login: values.username,
        password: textOf(body.password),
        name: `${values.firstName} ${values.lastName}`,
        account_id: id,
        shows: 'registered',
        isEmpty: true,
      })
    return { success: true }
  },
} satisfies Endpoints<OpenCall>

// Users are directly below `/apiv2`, like most other endpoints. So these patterns only match numbers.
export default {
  'GET /': ({ session }) => usersOf(session).map(known => ({ ...known, id: String(known.id) })),
  'GET /:id{[0-9]+}': find,
  'PUT /:id{[0-9]+}': call => {
    const known = find(call)
    return Object.assign(known, valuesOf(call, known.username))
  },
  'DELETE /:id{[0-9]+}': call => {
    const users = usersOf(call.session)
    users.splice(users.indexOf(find(call)), 1)
    return { success: true }
  },
} satisfies Endpoints
