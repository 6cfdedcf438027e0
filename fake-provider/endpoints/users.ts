import { refuse, textOf, type Call, type Endpoints, type OpenCall } from '../provider'
import { user, usersOf } from '../records/users'

const find = ({ session, params }: Call) =>
  usersOf(session).find(({ id }) => String(id) === params.id) ??
  refuse('There is no such user.', { status: 404 })

const valuesOf = ({ body }: OpenCall) => ({
  firstName: textOf(body.firstName),
  lastName: textOf(body.lastName),
  username: textOf(body.username),
})

const taken = ['kim', 'robin', 'admin']

export const open = {
  'POST /register': call => {
    const values = valuesOf(call)
    if (taken.includes(values.username.toLowerCase())) refuse(`The username ${values.username} is taken.`)
    // A signed-in customer adds a user beside himself.
    const session = call.provider.sessions.get(call.context.req.header('sessionid') ?? '')
    if (session) usersOf(session).push(user({ id: call.provider.nextId(), ...values }))
    return { success: true }
  },
} satisfies Endpoints<OpenCall>

// A user's id stands directly under the API's address; anything but a number is another address.
export default {
  'GET /': ({ session }) => usersOf(session),
  'GET /:id{[0-9]+}': find,
  'PUT /:id{[0-9]+}': call => Object.assign(find(call), valuesOf(call)),
  'DELETE /:id{[0-9]+}': call => {
    const users = usersOf(call.session)
    users.splice(users.indexOf(find(call)), 1)
    return { success: true }
  },
} satisfies Endpoints
